import {useEffect, useEffectEvent, useState} from 'react'
import {type StyleProp, StyleSheet, type TextStyle, View} from 'react-native'
import {searchItems} from '#/core/search'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {DropdownList} from './DropdownList'
import {type DropdownItem, dropdownChoice, textsAreLong} from './dropdownChoice'
import {FieldHeading} from './FieldHeading'
import {Icon} from './icons/Icon'
import {Text} from './Text'
import {TextInput} from './TextInput'
import {Touchable} from './Touchable'

type Props = {
  items?: DropdownItem[]
  value?: string | null
  /** Gets the value of an option, "~OTHER~", or the person's own text. */
  onSelect: (value: string) => void
  header?: string
  headerStyle?: StyleProp<TextStyle>
  showAsOptional?: boolean
  /** Of the search field. */
  placeholder?: string
  allowOther?: boolean
  /** The field is also a search over the options. */
  enableAutocomplete?: boolean
  /** Leaves the list closed while somebody types, where the options are long texts. */
  enableSearchIfTextIsLong?: boolean
  onChangeText?: (text: string) => void
  startOpen?: boolean
  onExpand?: () => void
  onCollapse?: () => void
  small?: boolean
  center?: boolean
  flexibleWidth?: boolean
  disabled?: boolean
}

const {width} = Glob.get('dimensions')
const ownAnswer = 'Write your response here...'

export function Dropdown({
  items = [],
  value,
  onSelect,
  header,
  headerStyle,
  showAsOptional,
  placeholder,
  allowOther,
  enableAutocomplete,
  enableSearchIfTextIsLong,
  onChangeText = () => {},
  startOpen = false,
  onExpand = () => {},
  onCollapse = () => {},
  small,
  center,
  flexibleWidth,
  disabled,
}: Props) {
  const [isOpen, setIsOpen] = useState(startOpen)
  const [isFiltering, setIsFiltering] = useState(false)
  const [searchText, setSearchText] = useState('')
  const [freeText, setFreeText] = useState('')

  const {options, chosen, isOther, shownText, ownText} = dropdownChoice(items, value, allowOther)
  const isSearchOnly = enableSearchIfTextIsLong && textsAreLong(options)
  const listed = isFiltering ? searchItems(options, searchText, 'text') : options

  useEffect(() => {
    if (value) setFreeText(ownText)
  }, [value, ownText])

  const tell = useEffectEvent((open: boolean) => (open ? onExpand() : onCollapse()))
  useEffect(() => tell(isOpen), [isOpen])

  const flip = () => {
    setIsOpen(!isOpen)
    setIsFiltering(false)
  }
  const choose = (option: DropdownItem) => {
    onSelect(option.value)
    setSearchText(option.text ?? '')
    setIsOpen(false)
  }

  const chosenText = isOther ? null : chosen?.text
  const selectionColor = Rex.getConfig()?.colors?.primary
  const place = [flexibleWidth && styles.wide, center && styles.center]
  const arrow = <Icon set="Ionicons" name={isOpen ? 'chevron-up' : 'chevron-down'} size={18} color="gray" />

  return (
    <View style={[styles.whole, disabled && styles.disabled]}>
      <FieldHeading text={header} isOptional={showAsOptional} style={[styles.heading, headerStyle]} />

      {enableAutocomplete ? (
        <View style={[styles.box, styles.searchBox, place]}>
          <TextInput
            style={styles.search}
            role="combobox"
            aria-expanded={isOpen}
            accessibilityLabel={header || placeholder}
            placeholder={chosenText || placeholder || ownAnswer}
            placeholderTextColor={chosenText ? 'black' : '#C7C7CD'}
            selectionColor={selectionColor}
            value={searchText}
            onChangeText={text => {
              setSearchText(text)
              onChangeText(text)
            }}
            onFocus={() => {
              if (isSearchOnly) return
              setIsOpen(true)
              setIsFiltering(true)
            }}
          />
          {isSearchOnly ? (
            <View style={styles.arrow}>
              <Icon set="Ionicons" name="search" size={18} color="gray" />
            </View>
          ) : (
            <Touchable
              style={styles.arrow}
              accessibilityLabel={isOpen ? 'Close the list' : 'Show all options'}
              disabled={disabled}
              onPress={flip}
            >
              {arrow}
            </Touchable>
          )}
        </View>
      ) : (
        <Touchable
          style={[styles.box, place]}
          accessibilityRole="combobox"
          accessibilityLabel={header}
          aria-expanded={isOpen}
          disabled={disabled}
          onPress={flip}
        >
          <Text style={styles.chosen}>{shownText}</Text>
          <View style={styles.arrow}>{arrow}</View>
        </Touchable>
      )}

      {isOpen && listed.length ? (
        <DropdownList options={listed} value={value} small={small} style={place} onChoose={choose} />
      ) : null}

      {isOther && !isOpen ? (
        <TextInput
          style={[styles.box, styles.freeText, center && styles.center]}
          accessibilityLabel={ownAnswer}
          placeholder={ownAnswer}
          placeholderTextColor="#C7C7CD"
          selectionColor={selectionColor}
          value={freeText}
          onChangeText={setFreeText}
          onBlur={() => {
            if (freeText) onSelect(freeText)
          }}
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  whole: {width: '100%'},
  disabled: {opacity: 0.3},
  heading: {width: '100%', marginTop: 20},
  box: {
    width: 0.82 * width,
    marginTop: 8,
    padding: 7,
    paddingLeft: 8,
    borderWidth: 1,
    borderColor: Glob.get('light gray'),
    borderRadius: 6,
    flexDirection: 'row',
    alignItems: 'center',
  },
  wide: {width: '100%'},
  center: {alignSelf: 'center'},
  searchBox: {padding: 0, paddingLeft: 0},
  search: {flex: 5, padding: 7, fontSize: 16},
  chosen: {flex: 5, fontSize: 16, color: 'black'},
  arrow: {flex: 1, maxWidth: 40, paddingRight: 7, alignItems: 'flex-end'},
  freeText: {fontSize: 16},
})
