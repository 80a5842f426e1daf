import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'
import {Button} from '#/ui/Button'

/** As wide as its words, with nothing but a frame. */
export const FramedButton = ({style, ...props}: ComponentProps<typeof Button>) => (
  <Button small flat outline align="left" noMargin style={[styles.button, style]} {...props} />
)

const styles = StyleSheet.create({button: {width: 'auto', margin: 0, paddingHorizontal: 12}})
