import {ActivityIndicator, StyleSheet} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Props = {text: string; isDisabled: boolean; isSubmitting: boolean; onPress: () => void}

export const CreateButton = ({text, isDisabled, isSubmitting, onPress}: Props) => (
  <Touchable
    accessibilityLabel={text}
    disabled={isDisabled || isSubmitting}
    aria-busy={isSubmitting}
    style={[styles.button, (isDisabled || isSubmitting) && styles.disabled]}
    onPress={onPress}
  >
    {isSubmitting ? (
      <ActivityIndicator aria-hidden size="small" color="white" />
    ) : (
      <>
        <Icon set="MaterialIcons" name="check-circle" size={22} color={blackOrWhiteOn(palette.green)} />
        <Text style={styles.text}>{text}</Text>
      </>
    )}
  </Touchable>
)

const styles = StyleSheet.create({
  button: {
    minHeight: 54,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    padding: 12,
    borderRadius: 12,
    backgroundColor: palette.green,
  },
  disabled: {backgroundColor: palette.iconPale, opacity: 0.7},
  text: {flexShrink: 1, fontSize: 17, fontWeight: 'bold', textAlign: 'center', color: blackOrWhiteOn(palette.green)},
})
