import {StyleSheet} from 'react-native'
import {Text} from '#/ui/Text'

/** Says in a word what a member is. */
export const UserBadge = ({text, color = 'black'}: {text: string; color?: string}) => (
  <Text style={[styles.badge, {color, borderColor: color}]}>{text}</Text>
)

const styles = StyleSheet.create({
  badge: {paddingHorizontal: 8, paddingVertical: 2, borderWidth: 1, borderRadius: 20, fontSize: 11, fontWeight: 'bold'},
})
