import {useEffect, useId, useState} from 'react'
import {type AlertButton, type AlertOptions, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {Modal} from './Modal'

export type {AlertButton, AlertOptions}

type QueuedAlert = {title: string; message?: string; buttons: AlertButton[]; options?: AlertOptions}

const queue: QueuedAlert[] = []
/** Set by the mounted `AlertHost`. */
let showFirstAlert = () => {}

/**
 * Shows alerts one after the other. The app renders them itself, since pages can't style the browser's own dialogs or
 * choose their buttons.
 */
export function showAlert(title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions) {
  queue.push({title, message, buttons: buttons?.length ? buttons : [{text: 'OK'}], options})
  showFirstAlert()
}

export function AlertHost() {
  const [alert, setAlert] = useState(queue[0])
  const messageID = useId()
  useEffect(() => {
    showFirstAlert = () => setAlert(queue[0])
    showFirstAlert()
  }, [])

  if (!alert) return null

  const close = (callback?: () => void) => {
    queue.shift()
    showFirstAlert()
    callback?.()
  }
  const closeFromOutside = () => {
    if (alert.options?.cancelable) close(alert.options.onDismiss)
  }
  // Escape closes a cancelable alert. In other alerts, it presses the cancel button, or else one without an action.
  const handleEscape = () => {
    const {buttons, options} = alert
    const harmlessButton = buttons.find(({style}) => style === 'cancel') ?? buttons.find(({onPress}) => !onPress)
    if (options?.cancelable) closeFromOutside()
    else if (harmlessButton) close(() => harmlessButton.onPress?.())
  }

  return (
    <Modal
      transparent
      visible
      animationType="fade"
      role="alertdialog"
      label={alert.title || alert.message}
      messageID={alert.title ? messageID : undefined}
      onRequestClose={handleEscape}
    >
      <View style={styles.backdrop}>
        <View
          style={StyleSheet.absoluteFill}
          onStartShouldSetResponder={() => true}
          onResponderRelease={closeFromOutside}
        />
        <View style={styles.dialog}>
          <ScrollView style={styles.text}>
            {alert.title ? <Text style={styles.title}>{alert.title}</Text> : null}
            {alert.message ? (
              <Text id={messageID} style={styles.message}>
                {alert.message}
              </Text>
            ) : null}
          </ScrollView>
          <View style={alert.buttons.length > 2 ? styles.column : styles.row}>
            {alert.buttons.map((button, n) => (
              <Pressable
                key={button.text ?? n}
                role="button"
                style={({pressed}) => [styles.button, pressed && styles.pressed]}
                onPress={() => close(() => button.onPress?.())}
              >
                <Text
                  style={[
                    styles.label,
                    button.style === 'cancel' && styles.cancel,
                    button.style === 'destructive' && styles.destructive,
                  ]}
                >
                  {button.text ?? 'OK'}
                </Text>
              </Pressable>
            ))}
          </View>
        </View>
      </View>
    </Modal>
  )
}

const styles = StyleSheet.create({
  backdrop: {flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0,0,0,0.35)', padding: 40},
  dialog: {
    width: '100%',
    maxWidth: 300,
    maxHeight: '100%',
    borderRadius: 16,
    backgroundColor: 'white',
    paddingTop: 20,
    overflow: 'hidden',
  },
  text: {flexGrow: 0, flexShrink: 1},
  title: {fontSize: 17, fontWeight: '600', textAlign: 'center', marginHorizontal: 20, color: '#111'},
  message: {fontSize: 14, lineHeight: 20, textAlign: 'center', marginHorizontal: 20, marginTop: 6, color: '#333'},
  row: {flexDirection: 'row', marginTop: 18, borderTopWidth: 1, borderTopColor: '#e6e6e6'},
  column: {marginTop: 18, borderTopWidth: 1, borderTopColor: '#e6e6e6'},
  button: {flexGrow: 1, flexBasis: 0, minHeight: 46, alignItems: 'center', justifyContent: 'center', padding: 8},
  pressed: {backgroundColor: '#f2f2f4'},
  label: {fontSize: 16, fontWeight: '500', color: '#0a6cff', textAlign: 'center'},
  cancel: {fontWeight: '400'},
  destructive: {color: '#d1242f'},
})
