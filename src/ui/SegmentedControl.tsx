import {StyleSheet, View} from 'react-native'
import {haptics} from '#/device/haptics'
import {Glob} from '#/services/Glob'
import {appColorOnWhite} from './appColors'
import {FitText} from './FitText'
import {asShapeOnWhite, asTextOnWhite, blackOrWhiteOn} from './readable'
import {Touchable} from './Touchable'

type Props<Key> = {
  options: {key: Key; text?: string}[]
  selected?: Key | null
  onPress: (key: Key) => void
  /** Accessible name of the group. */
  label?: string
  color?: string
}

const {width} = Glob.get('dimensions')

/** Enlarges the touch area of an option to 44 points in height. Not in width, since the next option begins there. */
const optionHitSlop = {top: 7, bottom: 7}

/** Two or three options side by side, one of which is selected. */
export function SegmentedControl<Key extends string | boolean>({
  options,
  selected,
  onPress,
  label,
  color: customColor,
}: Props<Key>) {
  const color = customColor ? asShapeOnWhite(customColor) : appColorOnWhite()
  return (
    <View role="radiogroup" aria-label={label} style={[styles.group, {borderColor: color}]}>
      {options.map(({key, text}) => {
        const isSelected = key === selected
        return (
          <Touchable
            key={String(key)}
            activeOpacity={1}
            hitSlop={optionHitSlop}
            accessibilityRole="radio"
            // Screen readers on phones announce an option without the name of its group.
            accessibilityLabel={label && `${label}: ${text}`}
            aria-checked={isSelected}
            style={[styles.option, isSelected && [styles.selected, {backgroundColor: color}]]}
            onPress={() => {
              haptics.selection()
              onPress(key)
            }}
          >
            <FitText style={[styles.text, {color: isSelected ? blackOrWhiteOn(color) : asTextOnWhite(color)}]}>
              {text}
            </FitText>
          </Touchable>
        )
      })}
    </View>
  )
}

type OnOffProps = {
  isOn: boolean
  onChange: (isOn: boolean) => void
  off?: string
  on?: string
  label?: string
  color?: string
}

export const OnOff = ({isOn, onChange, off = 'Off', on = 'On', ...look}: OnOffProps) => (
  <SegmentedControl
    {...look}
    options={[
      {key: false, text: off},
      {key: true, text: on},
    ]}
    selected={isOn}
    onPress={onChange}
  />
)

const styles = StyleSheet.create({
  group: {flexDirection: 'row', justifyContent: 'space-between', borderWidth: 3, borderRadius: 30},
  option: {width: 0.294 * width, height: 30, paddingHorizontal: 8},
  selected: {width: 0.286 * width, borderRadius: 10},
  text: {paddingTop: 3, fontSize: 18, lineHeight: 24, textAlign: 'center'},
})
