import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'
import {Button} from '#/ui/Button'

/** A small outlined button, as wide as its text. `flat` reduces its height. */
export const FramedButton = ({style, ...props}: ComponentProps<typeof Button>) => (
  <Button small flat outline align="left" noMargin style={[styles.button, style]} {...props} />
)

const styles = StyleSheet.create({button: {width: 'auto', margin: 0, paddingHorizontal: 12}})
