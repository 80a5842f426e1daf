import type {ReactElement, ReactNode} from 'react'
import {KeyboardAvoidingView, type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {RefreshControl} from '#/device/RefreshControl'
import {BackgroundContext} from './background'
import {LoadingOrErrorView} from './LoadingOrErrorView'
import {NavBar} from './NavBar'
import {combineReads, type Wait} from './reading'
import type {ScreenBarProps} from './ScreenBar'
import {useBusy} from './useBusy'
import {ScrollingBodyContext} from './useWarnIfInScrollingBody'

/** Props that the frames of all screens have in common. */
export type FrameProps = ScreenBarProps & {
  title?: string
  /** Colour of this screen's bar, if it isn't that of the app's other bars. */
  backgroundColor?: string
  buttonColor?: string
  /** Shown instead of the bar that contains the title. */
  navbar?: ReactNode
  /** Stays below the bar while the body scrolls. */
  header?: ReactNode
  /** Stays below the body. Also the place for sheets and floating buttons. */
  footer?: ReactNode
  outerStyle?: StyleProp<ViewStyle>
  /** Results of `useRead` and `useLive`. The body is rendered as soon as all of them are loaded. */
  wait?: Wait | Wait[]
}

type Props = FrameProps & {children?: ReactNode}

/** Bar and body of a screen, above the keyboard. */
export function ScreenFrame({wait = [], navbar, header, footer, outerStyle, children, title, ...bar}: Props) {
  const combinedWait = combineReads([wait].flat())
  const style = [styles.frame, outerStyle]
  return (
    <KeyboardAvoidingView behavior="padding" style={style}>
      {navbar ?? <NavBar {...bar} text={title} />}
      <BackgroundContext value={StyleSheet.flatten(style)?.backgroundColor}>
        {header}
        {combinedWait.isLoading || combinedWait.failure ? (
          <LoadingOrErrorView wait={combinedWait} />
        ) : (
          // Floating elements warn developers if they are rendered in here.
          <ScrollingBodyContext value>{children}</ScrollingBodyContext>
        )}
        {footer}
      </BackgroundContext>
    </KeyboardAvoidingView>
  )
}

/**
 * Pull-to-refresh control for a scrolling body. It spins until the promise of `onRefresh` settles. It ignores errors,
 * since the `refetch` functions of `useRead` and `useLive` show them.
 */
export function useRefresh(onRefresh?: () => Promise<unknown>): ReactElement | undefined {
  const {isBusy, run} = useBusy(() => onRefresh?.().catch(() => {}))
  return onRefresh && <RefreshControl refreshing={isBusy} onRefresh={run} />
}

const styles = StyleSheet.create({frame: {flex: 1, backgroundColor: 'white'}})
