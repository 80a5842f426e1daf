import {type ComponentRef, type ReactNode, type RefObject, useRef} from 'react'
import {ScrollView, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {keyboardDismissMode} from '#/device/keyboardDismissMode'
import {scrollPaddingForTopBar} from '#/device/scrollPadding'
import {Glob} from '#/services/Glob'
import {type FrameProps, ScreenFrame, useRefresh} from './ScreenFrame'
import {ScrollViewContext} from './scroller'

type Props = FrameProps & {
  children?: ReactNode
  /** Rendered above everything else in the body. */
  top?: ReactNode
  /** Rendered below `top`, and only together with it. Sticks to the upper edge when the body scrolls. */
  pinned?: ReactNode
  style?: StyleProp<ViewStyle>
  /** For scrolling to a position. */
  scroller?: RefObject<ComponentRef<typeof ScrollView> | null>
  /** Called when the body is pulled down. */
  onRefresh?: () => Promise<unknown>
}

/** The frame of most screens, with a body that scrolls as a whole. For long lists use `ListScreen`. */
export function ScreenContainer({children, top, pinned, style, scroller, onRefresh, ...frame}: Props) {
  const paddingBottom = 40 + useBottomInset()
  const refreshControl = useRefresh(onRefresh)
  const ownScroller = useRef<ComponentRef<typeof ScrollView>>(null)
  const body = scroller ?? ownScroller
  return (
    <ScreenFrame {...frame}>
      <ScrollView
        ref={body}
        style={[styles.scroller, pinned ? scrollPaddingForTopBar : null]}
        contentContainerStyle={styles.content}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        scrollIndicatorInsets={{right: 1}}
        refreshControl={refreshControl}
        stickyHeaderIndices={top ? [1] : undefined}
      >
        {top ? <View style={styles.body}>{top}</View> : null}
        {top ? <View style={styles.pinned}>{pinned}</View> : null}
        <View style={[styles.body, top ? styles.next : null, {paddingBottom}, style]}>
          <ScrollViewContext value={body}>{children}</ScrollViewContext>
        </View>
      </ScrollView>
    </ScreenFrame>
  )
}

const {width} = Glob.get('dimensions')

const styles = StyleSheet.create({
  scroller: {flex: 1},
  content: {alignItems: 'center'},
  body: {width, paddingHorizontal: 16, paddingTop: 16},
  pinned: {width},
  next: {paddingTop: 0},
})
