import {StyleSheet, View} from 'react-native'
import {asTextOnTint} from './readable'
import {Text} from './Text'

/** A small badge, such as "NEW". */
export const PillBadge = ({text}: {text: string}) => (
  <View style={styles.pill}>
    <Text style={styles.text}>{text}</Text>
  </View>
)

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 20,
    borderWidth: 0.5,
    borderColor: '#ffd000',
    backgroundColor: '#fff9cf',
  },
  text: {fontSize: 10, fontWeight: 'bold', color: asTextOnTint('#e8cb00')},
})
