/*
 * Shows a failure message in a tinted box, or nothing if the message is missing or empty. The
 * background is derived from the border's color.
 */
import {StyleSheet, View} from 'react-native'
import {getSuperLightColor} from '#/core/colors'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'

/**
 * `color` is for the border and background, `textColor` for the icon and message, so that the text
 * can have more contrast.
 */
type Props = {message?: string; color: string; textColor: string}

/** Why a bill couldn't be charged, as the bank says it. */
export const FailureBox = ({message, color, textColor}: Props) =>
  message ? (
    <View style={[styles.box, {borderColor: color, backgroundColor: getSuperLightColor(color)}]}>
      <Icon set="MaterialIcons" name="error-outline" size={20} color={textColor} />
      <Text style={[styles.message, {color: textColor}]}>{message}</Text>
    </View>
  ) : null

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginBottom: 12,
    padding: 12,
    borderWidth: 1,
    borderRadius: 10,
  },
  message: {flex: 1, fontSize: 14, lineHeight: 20},
})
