import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {Icon} from './icons/Icon'
import {palette} from './palette'
import {Text} from './Text'

type Props = {
  text?: ReactNode
  /** Highlights the text as a pale yellow note. */
  noteStyle?: boolean
  style?: StyleProp<ViewStyle>
}

export const HelpText = ({text, noteStyle, style}: Props) => (
  <View style={[styles.row, noteStyle && styles.note, style]}>
    <Icon set="MaterialCommunityIcons" name="lightbulb-on-outline" size={24} color="gray" />
    <Text style={styles.text}>{text}</Text>
  </View>
)

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', padding: 5},
  note: {marginVertical: 10, borderRadius: 10, padding: 10, backgroundColor: '#fff8e6'},
  text: {flex: 1, color: palette.textMuted, marginHorizontal: 5},
})
