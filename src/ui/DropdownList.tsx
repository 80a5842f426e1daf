import {useState} from 'react'
import {ScrollView, type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {listboxProps} from '#/device/listboxHandlers'
import {Glob} from '#/services/Glob'
import type {DropdownItem} from './dropdownChoice'
import {Text} from './Text'
import {Touchable} from './Touchable'

type Props = {
  id: string
  /** Accessible name of the list. */
  label?: string
  options: readonly DropdownItem[]
  selected?: DropdownItem
  small?: boolean
  style?: StyleProp<ViewStyle>
  onSelect: (option: DropdownItem) => void
}

const {width, height} = Glob.get('dimensions')

/**
 * The options of an open dropdown. Long lists are rendered only as far as the user scrolls, so that they open at once.
 */
export function DropdownList({id, label, options, selected, small, style, onSelect}: Props) {
  const [renderedCount, setRenderedCount] = useState(100)

  return (
    <ScrollView
      {...listboxProps.list}
      id={id}
      aria-label={label}
      style={[styles.list, style]}
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={50}
      onScroll={({nativeEvent: {contentOffset, contentSize, layoutMeasurement}}) => {
        const remainingHeight = contentSize.height - contentOffset.y - layoutMeasurement.height
        if (renderedCount < options.length && remainingHeight < 4 * layoutMeasurement.height)
          setRenderedCount(2 * renderedCount)
      }}
    >
      {options.slice(0, renderedCount).map(option => (
        <Touchable
          key={JSON.stringify(option.value)}
          aria-selected={option === selected}
          {...listboxProps.option}
          style={[styles.option, small && {paddingLeft: 10}, option === selected && styles.selected]}
          onPress={() => onSelect(option)}
        >
          <Text style={{fontSize: 16}}>{option.text}</Text>
        </Touchable>
      ))}
    </ScrollView>
  )
}
const styles = StyleSheet.create({
  list: {
    width: 0.82 * width,
    maxHeight: 0.33 * height,
    marginTop: 8,
    marginBottom: 24,
    borderWidth: 1,
    borderColor: '#e4e4e4',
    borderRadius: 8,
  },
  option: {
    padding: 12,
    borderBottomWidth: 1,
    borderBottomColor: '#F8F8F8',
    borderRadius: 8,
    backgroundColor: 'white',
  },
  selected: {backgroundColor: '#f8f8f8'},
})
