import {type ReactElement, useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'

let show = (_element: ReactElement | null) => {}

/** Draws an element over all screens, which stays while they change. It replaces the one before; null removes it. */
export const putAboveScreens = (element: ReactElement | null) => show(element)

/** The place where it is drawn. Always there, so that browsers have screen readers say what appears in it. */
export function AboveScreens() {
  const [element, setElement] = useState<ReactElement | null>(null)
  useEffect(() => {
    show = setElement
  }, [])
  return (
    <View role="status" style={styles.place}>
      {element}
    </View>
  )
}

const styles = StyleSheet.create({place: {position: 'absolute', zIndex: 40, inset: 0, pointerEvents: 'box-none'}})
