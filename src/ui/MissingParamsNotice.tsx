import {StyleSheet} from 'react-native'
import {palette} from './palette'
import {Text} from './Text'

/** Shown by screens that were opened without the required parameters. */
export const MissingParamsNotice = ({text = "There's nothing to show here. Please go back and open it again."}) => (
  <Text style={styles.text}>{text}</Text>
)

const styles = StyleSheet.create({
  text: {marginTop: 40, fontSize: 16, textAlign: 'center', color: palette.cardTextMuted},
})
