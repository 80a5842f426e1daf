import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'
import {actionColor} from '#/money/actionColor'
import {Button} from '#/ui/Button'
import {asTextOnWhite} from '#/ui/readable'

type Props = Pick<ComponentProps<typeof Button>, 'text' | 'busyText' | 'color' | 'onPress' | 'disabled' | 'isBusy'> & {
  /** Name of a material icon. */
  icon?: string
  /** The screen's main action. Its button is filled. */
  isMain?: boolean
}

/** A full-width button for an action on a payment screen, such as "Download PDF". */
export const DetailAction = ({color = actionColor(), icon, isMain, ...button}: Props) => (
  <Button
    outline={!isMain}
    icon={icon && {set: 'MaterialIcons', name: icon}}
    color={isMain ? color : asTextOnWhite(color)}
    style={[styles.button, !isMain && styles.outlined]}
    textStyle={styles.text}
    {...button}
  />
)

const styles = StyleSheet.create({
  button: {width: '100%', maxWidth: '100%', margin: 0, marginTop: 10, borderRadius: 14},
  outlined: {backgroundColor: 'white'},
  text: {fontSize: 17, fontWeight: '600'},
})
