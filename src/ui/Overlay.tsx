import {type ReactElement, useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'

let show = (_element: ReactElement | null) => {}

/**
 * Shows an element above all screens, which stays when the screen changes. It replaces the previous one; null removes
 * it.
 */
export const showOverlay = (element: ReactElement | null) => show(element)

/**
 * The container for this element. Always mounted, since browsers announce only changes to an existing status region.
 */
export function Overlay() {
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
