import {StyleSheet} from 'react-native'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'

/** A short label for a member, such as "Invited". */
export const UserBadge = ({text, color = 'black'}: {text: string; color?: string}) => (
  <Text style={[styles.badge, {color: asTextOnWhite(color), borderColor: color}]}>{text}</Text>
)

const styles = StyleSheet.create({
  badge: {paddingHorizontal: 8, paddingVertical: 2, borderWidth: 1, borderRadius: 20, fontSize: 11, fontWeight: 'bold'},
})
