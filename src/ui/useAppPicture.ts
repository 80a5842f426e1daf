import {useEffect, useState} from 'react'
import {Firebase} from '#/services/Firebase'

/** A picture that the app's makers uploaded; null when there is none. */
export function useAppPicture(name: 'logo' | 'background' | 'navbar') {
  const [uri, setURI] = useState<string | null>()
  useEffect(() => {
    Firebase.getMediaURLAsync(`${name}.png`).then(setURI, () => setURI(null))
  }, [name])
  return uri
}
