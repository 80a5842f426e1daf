import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {Glob} from '#/services/Glob'
import {Icon} from './icons/Icon'
import {Text} from './Text'

export const statusStyles = {
  success: {icon: 'check-circle', color: '#16a34a', backgroundColor: '#e3f9ea'},
  info: {icon: 'information', color: '#0284c7', backgroundColor: '#e2f3fd'},
  warning: {icon: 'alert', color: '#ea7a0c', backgroundColor: '#fff1dd'},
  error: {icon: 'alert-circle', color: '#dc2626', backgroundColor: '#fde8e8'},
}

type Props = {type: keyof typeof statusStyles; message?: ReactNode; style?: StyleProp<ViewStyle>}

/** A box with a result, a hint or a warning. */
export function StatusMessage({type, message, style}: Props) {
  const {icon, color, backgroundColor} = statusStyles[type]
  return (
    <View role="status" style={[styles.box, {backgroundColor, borderLeftColor: color}, style]}>
      <Icon set="MaterialCommunityIcons" name={icon} size={20} color={color} />
      <Text style={styles.message}>{message}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  box: {
    width: Glob.get('dimensions').width - 30,
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 12,
    paddingLeft: 12,
    paddingRight: 16,
    borderLeftWidth: 4,
    borderRadius: 4,
  },
  message: {flex: 1, marginLeft: 10, fontSize: 14, lineHeight: 20, color: '#374151'},
})
