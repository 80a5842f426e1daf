import {StyleSheet} from 'react-native'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

export const NoChildren = () => <Text style={styles.text}>No children found.</Text>

const styles = StyleSheet.create({
  text: {marginTop: 40, fontSize: 16, textAlign: 'center', color: palette.cardTextMuted},
})
