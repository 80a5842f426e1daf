import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {glob} from '#/core/glob'
import {useHeadingColor} from './background'
import type {CommonButtonProps} from './FilledButton'
import {Icon} from './icons/Icon'
import {Text} from './Text'
import {Touchable} from './Touchable'

const {dimensions} = glob

/** A button that looks like a row of a menu. */
export function MenuRowButton({
  text,
  accessibilityLabel,
  onPress,
  disabled,
  isBusy,
  showError,
  errorMessage,
}: CommonButtonProps) {
  const color = useHeadingColor()
  return (
    <Touchable
      activeOpacity={0.7}
      accessibilityLabel={accessibilityLabel}
      onPress={onPress}
      disabled={disabled}
      aria-busy={isBusy}
    >
      <View style={styles.link}>
        <Text style={{fontSize: 20, color, marginVertical: 15}}>{text}</Text>
        <View style={styles.chevron}>
          {isBusy ? (
            <ActivityIndicator aria-hidden size="small" color={color} />
          ) : (
            <Icon set="Entypo" name="chevron-thin-right" size={20} color={color} />
          )}
        </View>
      </View>
      <View style={[styles.separator, showError && {backgroundColor: 'red'}]} />
      {showError && errorMessage ? <Text style={styles.error}>{errorMessage}</Text> : null}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  error: {position: 'absolute', top: 40, left: 20, fontSize: 11, lineHeight: 13, color: 'red'},
  link: {
    width: '90%',
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    alignSelf: 'flex-end',
    marginRight: 20,
  },
  chevron: {
    marginVertical: 15,
    marginRight: 0.04 * dimensions.width,
    height: 0.03 * dimensions.height,
    justifyContent: 'center',
  },
  separator: {
    height: 1,
    width: 0.9 * dimensions.width,
    alignSelf: 'flex-end',
    marginRight: 20,
    backgroundColor: glob['very light gray'],
  },
})
