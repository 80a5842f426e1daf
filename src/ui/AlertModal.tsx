import {type ReactNode, use, useCallback, useEffect, useId, useRef} from 'react'
import {Animated, ScrollView, StyleSheet, View} from 'react-native'
import {glob} from '#/core/glob'
import {useNativeDriver} from '#/device/animation'
import {Modal} from '#/device/Modal'
import {buttonColor} from './appColors'
import {BackgroundContext, useButtonFill} from './background'
import {DialogContext} from './DialogProvider'
import {palette} from './palette'
import {blackOrWhiteOn} from './readable'
import {Text} from './Text'
import {Touchable} from './Touchable'

type AlertButton = {text?: string; color?: string; onPress?: () => void}

/**
 * A dialog in the app's own colours. `confirm` and `cancel` determine the position and default colour of a button, not
 * what it does.
 */
export type AlertContent = {
  title?: string
  message?: ReactNode
  customView?: ReactNode
  /** The right button, or the only one. */
  confirm?: AlertButton
  /** The left button. Hidden without a text. */
  cancel?: AlertButton
  /** Also keeps Escape and the back key from closing the dialog. */
  disableOutsideTouch?: boolean
  /** In points, 400 by default. Long button texts need more. */
  maxWidth?: number
}

type Props = {alert?: AlertContent | null; setAlert?: (alert: null) => void}

/**
 * Returns a function that opens a dialog on the screen or modal that contains the calling component. Pass null to close
 * the dialog. It is hidden while another screen is in front, and closes with its own screen. So report errors with
 * `save` or `Util.alert` instead: these must reach users wherever they are.
 */
export function useDialog() {
  const show = use(DialogContext)
  return useCallback(
    (alert: AlertContent | null) => show(alert && <AlertModal alert={alert} setAlert={show} />),
    [show],
  )
}

/** A dialog that is open as long as `alert` is set. */
export function AlertModal({alert, setAlert = () => {}}: Props) {
  const scale = useRef(new Animated.Value(0)).current
  const opacity = useRef(new Animated.Value(0)).current
  const messageID = useId()

  useEffect(() => {
    if (alert) {
      Animated.spring(scale, {toValue: 1, tension: 50, friction: 7, useNativeDriver}).start()
      Animated.timing(opacity, {toValue: 1, duration: 200, useNativeDriver}).start()
    } else {
      scale.setValue(0)
      opacity.setValue(0)
    }
  }, [alert, scale, opacity])

  if (!alert) return null

  const {title, message, customView, confirm, cancel, disableOutsideTouch, maxWidth = 400} = alert
  const dismiss = () => {
    if (!disableOutsideTouch) setAlert(null)
  }
  // Closes the dialog first, so that the button's action can open another one.
  const press = (button?: AlertButton) => () => {
    setAlert(null)
    button?.onPress?.()
  }

  return (
    <Modal
      transparent
      visible
      statusBarTranslucent
      animationType="none"
      role="alertdialog"
      label={title}
      messageID={messageID}
      onRequestClose={dismiss}
    >
      <BackgroundContext value="white">
        <Animated.View style={[styles.backdrop, {opacity}]}>
          {/* Not a button, which would be the first to get the focus in a browser. */}
          <View style={StyleSheet.absoluteFill} onStartShouldSetResponder={() => true} onResponderRelease={dismiss} />
          <Animated.View style={[styles.card, {maxWidth, transform: [{scale}]}]}>
            <ScrollView
              style={styles.scroller}
              contentContainerStyle={styles.content}
              keyboardShouldPersistTaps="handled"
            >
              {title ? <Text style={styles.title}>{title}</Text> : null}
              {message ? (
                <Text id={messageID} style={styles.message}>
                  {message}
                </Text>
              ) : null}
              {customView ? <View style={styles.customView}>{customView}</View> : null}
            </ScrollView>
            <View style={styles.buttons}>
              {cancel?.text ? (
                <DialogButton text={cancel.text} color={cancel.color || palette.textMuted} onPress={press(cancel)} />
              ) : null}
              <DialogButton
                text={confirm?.text || 'OK'}
                color={confirm?.color || buttonColor('#AEDEF4')}
                onPress={press(confirm)}
              />
            </View>
          </Animated.View>
        </Animated.View>
      </BackgroundContext>
    </Modal>
  )
}

const DialogButton = ({text, color, onPress}: Required<AlertButton>) => (
  <Touchable activeOpacity={0.8} style={[styles.button, useButtonFill(color)]} onPress={onPress}>
    <Text style={[styles.buttonText, {color: blackOrWhiteOn(color)}]}>{text}</Text>
  </Touchable>
)

const styles = StyleSheet.create({
  backdrop: {flex: 1, justifyContent: 'center', alignItems: 'center', backgroundColor: 'rgba(0, 0, 0, 0.4)'},
  card: {
    width: '85%',
    maxHeight: '90%',
    padding: 20,
    borderRadius: 14,
    backgroundColor: 'white',
    boxShadow: '0 2px 3.84px rgba(0, 0, 0, 0.25)',
  },
  // Long texts scroll, so that the buttons stay reachable.
  scroller: {flexGrow: 0, flexShrink: 1, marginHorizontal: -20},
  content: {paddingHorizontal: 20},
  title: {fontSize: 20, fontWeight: 'bold', textAlign: 'center', color: palette.textPrimary, marginBottom: 10},
  message: {fontSize: 16, lineHeight: 22, textAlign: 'center', color: palette.textMuted, marginBottom: 20},
  customView: {marginBottom: 20},
  buttons: {flexDirection: 'row', gap: 10, marginTop: 10},
  button: {
    flex: 1,
    minWidth: 100,
    paddingVertical: 12,
    // Leaves enough width for two buttons with long words on the narrowest phones.
    paddingHorizontal: glob.dimensions.width < 360 ? 6 : 20,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  buttonText: {fontSize: 16, fontWeight: '600', textAlign: 'center'},
})
