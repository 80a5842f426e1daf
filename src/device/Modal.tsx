import {
  type ComponentProps,
  type ComponentRef,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import {StyleSheet, Modal as SystemModal, View} from 'react-native'
import {listenToBackKey} from './backKey'
import {useInertOutside, useRestoreFocus} from './focus'

type BoxProps = {
  /** Read by screen readers when the dialog opens. */
  label?: string
  /** For a question or an error to which the user has to respond. */
  role?: 'alertdialog'
  /** Id of the text that screen readers read after `label`. */
  messageID?: string
  children: ReactNode
}

type Props = Omit<ComponentProps<typeof SystemModal>, 'role'> &
  BoxProps & {
    /** Called for Escape, a phone's back key and the browser's Back button. */
    onRequestClose: () => void
  }

/** Covers the whole screen. The focus begins on the dialog itself, so that Enter doesn't press a button by mistake. */
export function Modal({label, role, messageID, children, ...modal}: Props) {
  const {visible = true, onRequestClose} = modal
  const close = useEffectEvent(() => {
    onRequestClose()
    return true
  })
  // Closes the dialog with the back key. In browsers, React Native's modal handles keys only after it has faded in.
  useLayoutEffect(() => (visible ? listenToBackKey(() => close()) : undefined), [visible])
  return (
    <SystemModal {...modal} aria-label={label}>
      <Box label={label} role={role} messageID={messageID}>
        {children}
      </Box>
    </SystemModal>
  )
}

function Box({label, role, messageID, children}: BoxProps) {
  const box = useRef<ComponentRef<typeof View>>(null)
  useRestoreFocus()
  useInertOutside(box)
  const hasJustAppeared = useHasJustAppeared(label) && role !== undefined
  const message: object = {'aria-describedby': messageID}
  return (
    <View
      ref={box}
      tabIndex={-1}
      // Without a role and a label, screen readers would read the whole content.
      role={role ?? 'group'}
      aria-label={label}
      {...message}
      style={[styles.box, hasJustAppeared && styles.untappable]}
    >
      {children}
    </View>
  )
}

/**
 * Whether the question appeared less than 400 ms ago. Taps are ignored then, since they are probably the second tap of
 * a double tap on the control that opened the dialog.
 */
function useHasJustAppeared(question = '') {
  const [seenQuestion, setSeenQuestion] = useState<string>()
  useEffect(() => {
    const timer = setTimeout(setSeenQuestion, 400, question)
    return () => clearTimeout(timer)
  }, [question])
  return seenQuestion !== question
}

const styles = StyleSheet.create({box: {flex: 1}, untappable: {pointerEvents: 'none'}})
