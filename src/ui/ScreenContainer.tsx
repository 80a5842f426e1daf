import type {ComponentRef, ReactNode, RefObject} from 'react'
import {ScrollView, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {keyboardDismissMode} from '#/device/dragHidesKeyboard'
import {useBottomInset} from '#/device/insets'
import {Glob} from '#/services/Glob'
import {type FrameProps, ScreenFrame, useRefresh} from './ScreenFrame'

type Props = FrameProps & {
  children?: ReactNode
  style?: StyleProp<ViewStyle>
  /** For scrolling to a place. */
  scroller?: RefObject<ComponentRef<typeof ScrollView> | null>
  /** Pulling the body down does this. */
  onRefresh?: () => Promise<unknown>
}

/** The frame of most screens: their body scrolls as one piece. Long lists take `ListScreen`. */
export function ScreenContainer({children, style, scroller, onRefresh, ...frame}: Props) {
  const paddingBottom = 40 + useBottomInset()
  const refreshControl = useRefresh(onRefresh)
  return (
    <ScreenFrame {...frame}>
      <ScrollView
        ref={scroller}
        style={styles.scroller}
        contentContainerStyle={styles.content}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        scrollIndicatorInsets={{right: 1}}
        refreshControl={refreshControl}
      >
        <View style={[styles.body, {paddingBottom}, style]}>{children}</View>
      </ScrollView>
    </ScreenFrame>
  )
}

const styles = StyleSheet.create({
  scroller: {flex: 1},
  content: {alignItems: 'center'},
  body: {width: Glob.get('dimensions').width, paddingHorizontal: 16, paddingTop: 16},
})
