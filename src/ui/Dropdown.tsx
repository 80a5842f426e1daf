import {type ReactNode, useEffect, useEffectEvent, useId, useState} from 'react'
import {type StyleProp, StyleSheet, type TextStyle, View} from 'react-native'
import {searchItems} from '#/core/search'
import {listboxHandlers} from '#/device/listboxHandlers'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {DropdownList} from './DropdownList'
import {type DropdownItem, dropdownChoice, findOptionByText, hasLongTexts, valueOfFreeText} from './dropdownChoice'
import {FieldHeading, fieldName} from './FieldHeading'
import {Icon} from './icons/Icon'
import {Text} from './Text'
import {TextInput} from './TextInput'
import {Touchable} from './Touchable'

type Props<Value> = {
  items?: readonly DropdownItem<Value>[]
  value?: Value | null
  onSelect: (value: Value) => void
  header?: string
  headerStyle?: StyleProp<TextStyle>
  showAsOptional?: boolean
  description?: ReactNode
  /** Shown only in the search field. Without a header, it is also the accessible name of the field. */
  placeholder?: string
  /** Adds the option "Other" (value "~OTHER~") with a text field. `onSelect` gets this text while it is typed. */
  allowOther?: string extends Value ? boolean : false
  /** Makes the field a search field for the options. */
  enableAutocomplete?: boolean
  /**
   * If the options are long texts, shows only the search field and no list. So the caller must use the text that
   * `onChangeText` reports.
   */
  enableSearchIfTextIsLong?: boolean
  /** The text of the search field, for callers that accept any text and not only an option. */
  text?: string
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
const writeHere = 'Write your response here...'

/** A field to select one of several options. Their values may have any type. */
export function Dropdown<Value>({
  items = [],
  value,
  onSelect,
  header,
  headerStyle,
  showAsOptional,
  description,
  placeholder,
  allowOther,
  enableAutocomplete,
  enableSearchIfTextIsLong,
  text: controlledText,
  onChangeText = () => {},
  startOpen = false,
  onExpand = () => {},
  onCollapse = () => {},
  small,
  center,
  flexibleWidth,
  disabled,
}: Props<Value>) {
  const listID = useId()
  const name = fieldName(header, showAsOptional)
  const [isOpen, setIsOpen] = useState(startOpen)
  const [uncontrolledText, setUncontrolledText] = useState('')
  const searchText = controlledText ?? uncontrolledText
  /**
   * The search text that filters the options. Null shows all of them. Isn't reset on blur: the list would change under
   * the tap that selects an option.
   */
  const [filter, setFilter] = useState<string | null>(null)
  /**
   * The free text while the user types it, otherwise null. Keeps the text field visible even if the text equals an
   * option for a moment.
   */
  const [enteredFreeText, setEnteredFreeText] = useState<string | null>(null)

  const {options, selected, isOther, shownText, storedFreeText} = dropdownChoice(items, value, Boolean(allowOther))
  const isSearchOnly = Boolean(enableSearchIfTextIsLong) && hasLongTexts(options)
  const matchingOptions = filter === null ? options : searchItems(options, filter, 'text')
  const isListVisible = isOpen && matchingOptions.length > 0
  const selectedText = (!isOther && selected?.text) || ''

  // Keeps the field up to date if the value changes elsewhere, for example when a form is reset. An empty field stays
  // empty, since its placeholder shows the selected option.
  useEffect(() => setUncontrolledText(text => text && selectedText), [selectedText])

  const reportOpen = useEffectEvent((isNowOpen: boolean) => (isNowOpen ? onExpand() : onCollapse()))
  useEffect(() => reportOpen(isOpen), [isOpen])

  const select = onSelect as (value: unknown) => void
  const toggle = () => {
    setIsOpen(!isOpen)
    setFilter(null)
  }
  const search = (text: string) => {
    if (isSearchOnly) return
    setIsOpen(true)
    setFilter(text)
  }
  const selectOption = (option: DropdownItem) => {
    select(option.value)
    setUncontrolledText(option.text ?? '')
    setIsOpen(false)
  }
  const handlers = listboxHandlers({
    listID: isListVisible ? listID : undefined,
    isOpen,
    open: () => setIsOpen(!disabled && !isSearchOnly),
    close: () => setIsOpen(false),
    // Removes text that isn't the selected option, since it would look like an answer.
    onLeave: () => !isSearchOnly && setUncontrolledText(selectedText),
  })

  const selectionColor = Rex.getConfig()?.colors?.primary
  const layoutStyle = [flexibleWidth && styles.wide, center && styles.center]
  const arrow = <Icon set="Ionicons" name={isOpen ? 'chevron-up' : 'chevron-down'} size={18} color="gray" />

  return (
    <View style={[styles.container, disabled && styles.disabled]} {...handlers.box}>
      <FieldHeading
        text={header}
        isOptional={showAsOptional}
        description={description}
        style={[styles.heading, headerStyle]}
      />

      {enableAutocomplete ? (
        <View style={[styles.box, styles.searchBox, layoutStyle]}>
          <TextInput
            {...handlers.field}
            autoFocus={startOpen}
            style={styles.search}
            role="combobox"
            aria-expanded={isListVisible}
            accessibilityLabel={name || placeholder || writeHere}
            placeholder={selectedText || placeholder || writeHere}
            placeholderTextColor={selectedText ? 'black' : undefined}
            selectionColor={selectionColor}
            value={searchText}
            onChangeText={text => {
              setUncontrolledText(text)
              onChangeText(text)
              search(text)
            }}
            onFocus={() => search(searchText)}
            onSubmitEditing={() => {
              const match = isOpen && findOptionByText(searchText, matchingOptions)
              if (match) selectOption(match)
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
              onPress={toggle}
            >
              {arrow}
            </Touchable>
          )}
        </View>
      ) : (
        <Touchable
          {...handlers.field}
          style={[styles.box, layoutStyle]}
          accessibilityRole="combobox"
          accessibilityLabel={name || placeholder}
          aria-expanded={isListVisible}
          disabled={disabled}
          onPress={toggle}
        >
          <Text style={styles.selected}>{shownText}</Text>
          <View style={styles.arrow}>{arrow}</View>
        </Touchable>
      )}

      {isListVisible ? (
        <DropdownList
          id={listID}
          label={header || placeholder || 'Options'}
          options={matchingOptions}
          selected={selected}
          small={small}
          style={layoutStyle}
          onSelect={selectOption}
        />
      ) : null}

      {(isOther || enteredFreeText !== null) && !isOpen ? (
        <TextInput
          style={[styles.box, styles.freeText, layoutStyle]}
          accessibilityLabel={header ? `${header}: ${writeHere}` : writeHere}
          placeholder={writeHere}
          selectionColor={selectionColor}
          value={enteredFreeText ?? storedFreeText}
          onChangeText={text => {
            setEnteredFreeText(text)
            select(valueOfFreeText(text))
          }}
          onBlur={() => setEnteredFreeText(null)}
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  container: {width: '100%'},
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
  selected: {flex: 5, fontSize: 16, color: 'black'},
  arrow: {flex: 1, maxWidth: 40, paddingRight: 7, alignItems: 'flex-end'},
  freeText: {fontSize: 16},
})
