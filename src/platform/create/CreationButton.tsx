import type {ReactNode} from 'react'
import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {shadow} from '#/ui/Style'

type Props = {text: ReactNode; icon?: string; onPress: () => void}

/** One of the choices for what a new app is for, such as a school or a company. */
export const CreationButton = (props: Props) => (
  <Button {...props} options={{alignLeft: true}} color="white" style={styles.button} textStyle={styles.text} />
)

const styles = StyleSheet.create({
  button: {width: '90%', maxWidth: 600, ...shadow(0.15, 4)},
  text: {color: Glob.get('primaryColor')},
})
