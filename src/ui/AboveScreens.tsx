import {type ReactElement, useEffect, useState} from 'react'

let show = (_element: ReactElement | null) => {}

/** Draws something that stays while screens come and go, in place of what was there. */
export const putAboveScreens = (element: ReactElement | null) => show(element)

/** Its place. */
export function AboveScreens() {
  const [element, setElement] = useState<ReactElement | null>(null)
  useEffect(() => {
    show = setElement
  }, [])
  return element
}
