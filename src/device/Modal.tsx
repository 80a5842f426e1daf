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
import {useFocusReturn} from './focus'

type BoxProps = {
  /** What a screen reader says when it opens. */
  label?: string
  /** For a question or a failure that has to be answered. */
  role?: 'alertdialog'
  /** Id of the text that is said after it. */
  messageID?: string
  children: ReactNode
}

type Props = Omit<ComponentProps<typeof SystemModal>, 'role'> &
  BoxProps & {
    /** Escape, a phone's back key and the browser's Back ask for it. */
    onRequestClose: () => void
  }

/** Covers the whole screen. At first the focus is on the box, so that Enter presses nothing by mistake. */
export function Modal({label, role, messageID, children, ...modal}: Props) {
  const {visible = true, onRequestClose} = modal
  const close = useEffectEvent(() => {
    onRequestClose()
    return true
  })
  // In a browser, the system's own answer to keys begins only when it has faded in.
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
  useFocusReturn(box)
  const isUnread = useIsUnread(label) && role !== undefined
  const message: object = {'aria-describedby': messageID}
  return (
    <View
      ref={box}
      tabIndex={-1}
      // Without a name of its own, every word in it would be read.
      role={role ?? 'group'}
      aria-label={label}
      {...message}
      style={[styles.box, isUnread && styles.unread]}
    >
      {children}
    </View>
  )
}

/** Whether a question has just appeared: a tap then is the second half of a double tap, and no answer. */
function useIsUnread(question = '') {
  const [read, setRead] = useState<string>()
  useEffect(() => {
    const timer = setTimeout(setRead, 400, question)
    return () => clearTimeout(timer)
  }, [question])
  return read !== question
}

const styles = StyleSheet.create({box: {flex: 1}, unread: {pointerEvents: 'none'}})
