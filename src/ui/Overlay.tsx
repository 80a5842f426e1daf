import {type ReactElement, useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'

let setOverlay = (_element: ReactElement | null) => {}

/**
 * Shows an element above all screens, which stays when the screen changes. It replaces the previous one; null removes
 * it.
 */
export const showOverlay = (element: ReactElement | null) => setOverlay(element)

/**
 * The container for the element of `showOverlay`. Always mounted, since screen readers announce only changes to a
 * status region that already exists.
 */
export function OverlayHost() {
  const [element, setElement] = useState<ReactElement | null>(null)
  useEffect(() => {
    setOverlay = setElement
  }, [])
  return (
    <View role="status" style={styles.container}>
      {element}
    </View>
  )
}

const styles = StyleSheet.create({container: {position: 'absolute', zIndex: 40, inset: 0, pointerEvents: 'box-none'}})
