import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {PickedItem} from '#/core/blocks'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import type {DropdownItem} from '#/ui/dropdownChoice'
import {FieldHeading, fieldName} from '#/ui/FieldHeading'
import {InputBox} from '#/ui/InputBox'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'

type Props = {
  header?: string
  showAsOptional?: boolean
  listItems: PickedItem[]
  /** If set, each item has an input with this name, such as "Quantity". */
  listItemInputName?: string
  dropdownOptions?: DropdownItem<string>[]
  placeholder?: string
  onUpdateListItems: (items: PickedItem[]) => void
}

/** A list that the user builds from options. Each option can be added once. */
export function ListBuilderInput({
  header,
  showAsOptional,
  listItems,
  listItemInputName,
  dropdownOptions = [],
  placeholder = 'Search',
  onUpdateListItems,
}: Props) {
  const [isPicking, setIsPicking] = useState(false)
  const unlessRowsMoved = useLayoutShiftGuard(listItems.length)
  return (
    <View role="group" aria-label={fieldName(header, showAsOptional)} style={styles.whole}>
      <FieldHeading text={header} isOptional={showAsOptional} />
      {listItems.map(item => (
        <View key={item.text} style={styles.item}>
          <Text style={styles.text}>{item.text}</Text>
          {listItemInputName ? (
            <InputBox
              value={item.inputValue}
              placeholder={listItemInputName}
              keyboardType={listItemInputName === 'Quantity' ? 'number-pad' : 'default'}
              flexibleWidth
              style={styles.input}
              textInputStyle={{marginTop: 0}}
              onChangeText={inputValue =>
                onUpdateListItems(listItems.map(other => (other === item ? {...item, inputValue} : other)))
              }
            />
          ) : null}
          <Touchable
            accessibilityLabel={`Remove ${item.text}`}
            hitSlop={8}
            onPress={unlessRowsMoved(() => onUpdateListItems(listItems.filter(other => other !== item)))}
          >
            <Icon set="Ionicons" name="close" size={22} color="gray" />
          </Touchable>
        </View>
      ))}
      {isPicking ? (
        <Dropdown
          startOpen
          enableAutocomplete
          flexibleWidth
          placeholder={placeholder}
          items={dropdownOptions.filter(({text}) => listItems.every(item => item.text !== text))}
          onSelect={text => onUpdateListItems([...listItems, {text}])}
          onCollapse={() => setIsPicking(false)}
        />
      ) : (
        <Button
          text="Add"
          icon="plus"
          small
          outline
          color={palette.textBody}
          align="left"
          noMargin
          style={styles.add}
          onPress={() => setIsPicking(true)}
        />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  whole: {width: '100%', marginTop: 20},
  item: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginTop: 8,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: 10,
    backgroundColor: '#f4f4f4',
  },
  text: {flex: 1, fontSize: 16},
  input: {width: 100, marginTop: 0},
  add: {width: 'auto', minWidth: 110, minHeight: 36},
})
