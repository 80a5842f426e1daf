import type {ReactElement, ReactNode} from 'react'
import {
  KeyboardAvoidingView,
  type RefreshControlProps,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import type {Navigation} from '#/core/routes'
import {keyboardDismissMode} from '#/device/dragHidesKeyboard'
import {Glob} from '#/services/Glob'
import {type AlertContent, AlertModal} from './AlertModal'
import {NavBar} from './NavBar'

type Props = {
  children?: ReactNode
  navigation?: Navigation
  title?: string
  /** In place of the bar with the title. */
  navbar?: ReactNode
  /** Stays under the bar while the body scrolls. */
  header?: ReactNode
  /** Stays below the body; sheets belong here too. */
  footer?: ReactNode
  style?: StyleProp<ViewStyle>
  outerStyle?: StyleProp<ViewStyle>
  refreshControl?: ReactElement<RefreshControlProps>
  alert?: AlertContent | null
  setAlert?: (alert: null) => void
}

/** The frame of most screens: bar, scrolling body and dialog, all above the keyboard. */
export const ScreenContainer = ({
  children,
  navigation,
  title,
  navbar,
  header,
  footer,
  style,
  outerStyle,
  refreshControl,
  alert,
  setAlert,
}: Props) => (
  <KeyboardAvoidingView behavior="padding" style={[styles.frame, outerStyle]}>
    {navbar ?? <NavBar navigation={navigation} text={title} />}
    {header}
    <ScrollView
      style={styles.scroller}
      contentContainerStyle={styles.content}
      keyboardDismissMode={keyboardDismissMode}
      keyboardShouldPersistTaps="handled"
      scrollIndicatorInsets={{right: 1}}
      refreshControl={refreshControl}
    >
      <View style={[styles.body, style]}>{children}</View>
    </ScrollView>
    {footer}
    <AlertModal alert={alert} setAlert={setAlert} />
  </KeyboardAvoidingView>
)

const styles = StyleSheet.create({
  frame: {flex: 1, backgroundColor: 'white'},
  scroller: {flex: 1},
  content: {alignItems: 'center'},
  body: {width: Glob.get('dimensions').width, paddingHorizontal: 16},
})
