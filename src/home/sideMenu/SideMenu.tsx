import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {Modal} from '#/ui/Modal'
import {Touchable} from '#/ui/Touchable'
import {SideMenuMotion} from './SideMenuMotion'
import {panelWidth, SideMenuPanel, type SideMenuPanelProps} from './SideMenuPanel'

type Props = Omit<SideMenuPanelProps, 'closeMenu'> & {visible: boolean; onClose: () => void}

/** The menu that slides in from the left over the home screen. A tap outside closes it. */
export function SideMenu({visible, onClose, ...panel}: Props) {
  // Stays mounted until the closing animation has ended.
  const [isMounted, setIsMounted] = useState(false)
  if (visible && !isMounted) setIsMounted(true)
  if (!isMounted) return null

  return (
    <Modal transparent visible statusBarTranslucent animationType="none" label="Menu" onRequestClose={onClose}>
      <SideMenuMotion
        isOpen={visible}
        onClosed={() => setIsMounted(false)}
        width={panelWidth}
        backdrop={<Touchable activeOpacity={1} style={styles.backdrop} accessibilityLabel="Close" onPress={onClose} />}
      >
        <SideMenuPanel {...panel} closeMenu={onClose} />
      </SideMenuMotion>
    </Modal>
  )
}

const styles = StyleSheet.create({
  backdrop: {flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.4)'},
})
