import type {ReactElement, ReactNode} from 'react'
import {KeyboardAvoidingView, type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {RefreshControl} from '#/device/RefreshControl'
import {ScrollsAway} from './floating'
import {Ground} from './ground'
import {NavBar} from './NavBar'
import {allOf, type Wait} from './reading'
import type {ScreenBarProps} from './ScreenBar'
import {useBusy} from './useBusy'
import {Waiting} from './Waiting'

/** What every screen may tell its frame, whatever its body is. */
export type FrameProps = ScreenBarProps & {
  title?: string
  /** Of the bar, in place of the app's. */
  backgroundColor?: string
  buttonColor?: string
  /** In place of the bar with the title. */
  navbar?: ReactNode
  /** Stays under the bar while the body scrolls. */
  header?: ReactNode
  /** Stays below the body; sheets and floating buttons belong here too. */
  footer?: ReactNode
  outerStyle?: StyleProp<ViewStyle>
  /** What `useRead` and `useLive` gave: the body comes once all of it is there. */
  wait?: Wait | Wait[]
}

type Props = FrameProps & {children?: ReactNode}

/** Bar and body, above the keyboard. */
export function ScreenFrame({wait = [], navbar, header, footer, outerStyle, children, title, ...bar}: Props) {
  const waited = allOf([wait].flat())
  const style = [styles.frame, outerStyle]
  return (
    <KeyboardAvoidingView behavior="padding" style={style}>
      {navbar ?? <NavBar {...bar} text={title} />}
      <Ground value={StyleSheet.flatten(style)?.backgroundColor}>
        {header}
        {waited.isLoading || waited.failure ? <Waiting wait={waited} /> : <ScrollsAway value>{children}</ScrollsAway>}
        {footer}
      </Ground>
    </KeyboardAvoidingView>
  )
}

/** The control for pulling a body down. It turns until the promise of `onRefresh` settles. */
export function useRefresh(onRefresh?: () => Promise<unknown>): ReactElement | undefined {
  const {isBusy, run} = useBusy(() => onRefresh?.().catch(() => {}))
  return onRefresh && <RefreshControl refreshing={isBusy} onRefresh={run} />
}

const styles = StyleSheet.create({frame: {flex: 1, backgroundColor: 'white'}})
