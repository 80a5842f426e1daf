import {type ReactNode, useId} from 'react'
import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {NotificationPulse, notificationHintProps} from './NotificationPulse'
import {PillBadge} from './PillBadge'
import {asTextOnWhite} from './readable'
import {Skeleton} from './Skeleton'
import {Text} from './Text'
import {Touchable} from './Touchable'
import {WFLogoIcon} from './WFLogoIcon'

/** For actions that end something, such as signing out. */
export const settingsRed = asTextOnWhite('#b47474')

type Props = {
  text?: string
  icon?: ReactNode
  onPress?: () => void
  isRed?: boolean
  isLoading?: boolean
  isWrenfield?: boolean
  isNew?: boolean
  showNotification?: boolean
}

/** A row in one of the app's menus. */
export function SettingsItem({text = 'Loading...', icon, onPress, isRed, isLoading, ...marks}: Props) {
  const id = useId()
  if (isLoading) {
    return (
      <View style={[styles.row, styles.loading]} accessibilityLabel="Loading">
        <Skeleton width={22} height={22} />
        <Skeleton width="40%" height={16} />
      </View>
    )
  }
  return (
    <Touchable
      activeOpacity={0.7}
      style={styles.row}
      {...(marks.showNotification && notificationHintProps(id))}
      onPress={onPress}
    >
      <View style={styles.icon}>{icon}</View>
      <Text style={[styles.label, isRed && styles.red]}>{text}</Text>
      {marks.isWrenfield ? <WFLogoIcon size={10} style={styles.logo} /> : null}
      {marks.isNew ? (
        <View style={styles.badge}>
          <PillBadge text="NEW" />
        </View>
      ) : null}
      {marks.showNotification ? (
        <View style={styles.pulse}>
          <NotificationPulse id={id} size={40} offset={0} />
        </View>
      ) : null}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  row: {width: '100%', flexDirection: 'row', alignItems: 'center'},
  loading: {paddingVertical: 7.5, gap: 19},
  icon: {width: 40, alignItems: 'flex-start', justifyContent: 'center'},
  label: {flexShrink: 1, marginVertical: 10, fontSize: 14, color: Glob.get('gray')},
  red: {color: settingsRed},
  logo: {marginLeft: 5},
  badge: {marginLeft: 8},
  pulse: {width: 40, height: 40, marginVertical: -5},
})
