import {type ReactElement, useEffect, useState} from 'react'

let show = (_element: ReactElement | null) => {}

/** Draws an element over all screens, which stays while they change. It replaces the one before; null removes it. */
export const putAboveScreens = (element: ReactElement | null) => show(element)

/** The place where it is drawn. */
export function AboveScreens() {
  const [element, setElement] = useState<ReactElement | null>(null)
  useEffect(() => {
    show = setElement
  }, [])
  return element
}
