import {useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {Glob} from '#/services/Glob'
import {InputBox} from '#/ui/InputBox'
import {Icon} from '#/ui/icons/Icon'
import {Touchable} from '#/ui/Touchable'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'
import {Pill} from './Pill'

type Props = {options?: string[]; onChange: (update: (options: string[]) => string[]) => void}

/** Edits the options of a dropdown question. */
export function DropdownOptions({options = [], onChange}: Props) {
  const unlessRowsMoved = useLayoutShiftGuard(options.length)
  const [addedIndex, setAddedIndex] = useState<number>()
  return (
    <ScrollView style={styles.box} nestedScrollEnabled keyboardShouldPersistTaps="handled">
      {options.map((option, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two options may have the same text while they are being typed
        <View key={index} style={styles.option}>
          <InputBox
            autoFocus={index === addedIndex}
            value={option}
            placeholder="Enter dropdown option"
            flexibleWidth
            style={styles.field}
            textInputStyle={{marginTop: 0}}
            onChangeText={text => onChange(all => all.with(index, text))}
          />
          <Touchable
            accessibilityLabel={`Remove option ${index + 1}`}
            hitSlop={8}
            onPress={unlessRowsMoved(() => onChange(all => all.toSpliced(index, 1)))}
          >
            <Icon icon={iconIDs['close-circle-outline']} size={22} color="gray" />
          </Touchable>
        </View>
      ))}
      <Pill
        text="Add Dropdown Option"
        icon={iconIDs['plus-circle-outline']}
        onPress={() => {
          setAddedIndex(options.length)
          onChange(all => [...all, ''])
        }}
      />
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  box: {
    maxHeight: 0.33 * Glob.get('dimensions').height,
    marginTop: 10,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: 10,
    backgroundColor: 'white',
  },
  option: {flexDirection: 'row', alignItems: 'center', gap: 10, marginVertical: 3},
  field: {flex: 1, marginTop: 0},
})
