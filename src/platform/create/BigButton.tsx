import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {shadow} from '#/ui/Style'

/** The main button of a screen for creating an app. */
export const BigButton = (props: {text: string; onPress: () => void}) => (
  <Button {...props} color="white" style={styles.button} textStyle={styles.text} />
)

const styles = StyleSheet.create({
  button: {height: 80, marginTop: 20, ...shadow(0.2, 10)},
  text: {fontSize: 32, color: Glob.get('primaryColor')},
})
