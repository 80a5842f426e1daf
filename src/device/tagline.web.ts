import {useEffect, useState} from 'react'
import file from '#resources/fonts/tagline.woff2'

/** Font for the tagline of the school service. Undefined until it is loaded, or if that fails. */
export function useTaglineFont() {
  const [family, setFamily] = useState<string>()
  useEffect(() => {
    const font = new FontFace('EB Garamond', `url(${file})`)
    font.load().then(
      () => {
        document.fonts.add(font)
        setFamily(font.family)
      },
      () => {},
    )
  }, [])
  return family
}
