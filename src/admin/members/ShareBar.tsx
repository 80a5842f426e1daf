import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {Analytics} from '#/services/Analytics'
import {Button} from '#/ui/Button'
import {BackgroundContext} from '#/ui/background'
import {Icon} from '#/ui/icons/Icon'
import {Touchable} from '#/ui/Touchable'

type Props = {onShare: () => void; onInvite: () => void}

/** Shortcuts to share the app and invite members. The bar can be closed. */
export function ShareBar({onShare, onInvite}: Props) {
  const paddingBottom = 12 + useBottomInset()
  const [isOpen, setIsOpen] = useState(true)
  if (!isOpen) return null

  const close = () => {
    Analytics.logEvent('touch_manageUsers_hideShareOptions')
    setIsOpen(false)
  }
  return (
    <BackgroundContext value="white">
      <View style={[styles.bar, {paddingBottom}]}>
        <Button text="Quick share" small flexibleWidth onPress={onShare} />
        <Button text="Send invites" small flexibleWidth onPress={onInvite} />
        <Touchable style={styles.close} hitSlop={8} accessibilityLabel="Close" onPress={close}>
          <Icon set="Ionicons" name="close-circle" size={24} color="#777" />
        </Touchable>
      </View>
    </BackgroundContext>
  )
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    paddingTop: 12,
    paddingLeft: 16,
    paddingRight: 44,
    backgroundColor: 'white',
    boxShadow: '0 -2px 8px rgba(0, 0, 0, 0.15)',
  },
  close: {position: 'absolute', top: 8, right: 10},
})
