import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'
import {getSuperLightColor} from '#/core/colors'
import {Button} from '#/ui/Button'
import {asTextOnTint} from '#/ui/readable'
import {partnerScreenAccent} from './partnerScreenAccent'

type Props = Pick<ComponentProps<typeof Button>, 'text' | 'icon' | 'onPress'> & {color?: string}

/** A pale button below a shortened list or report. It opens the complete one. */
export const SoftButton = ({color = partnerScreenAccent(), ...button}: Props) => (
  <Button
    color={getSuperLightColor(color)}
    style={styles.button}
    textStyle={[styles.text, {color: asTextOnTint(color)}]}
    {...button}
  />
)

const styles = StyleSheet.create({
  button: {width: '100%', maxWidth: '100%', minHeight: 46, margin: 0, borderRadius: 10},
  text: {fontSize: 16, fontWeight: 'bold'},
})
