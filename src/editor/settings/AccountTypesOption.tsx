/*
 * Offers a restriction to chosen account types as one option of a radio group. The parent owns the
 * value: a non-null map checks the button and shows the list, and each change is reported as a new
 * map.
 */
import type {ReactNode} from 'react'
import {ScrollView, StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {Checkbox} from '#/ui/Checkbox'
import {Multiselect} from '#/ui/Multiselect'

type AllowedTypes = Record<string, boolean>

type Props = {
  text: ReactNode
  /** Keyed by account type. Null or undefined allows everybody. */
  allowedTypes?: AllowedTypes | null
  accountTypes: {key: string; text: string}[]
  /**
   * Choosing the button reports every type as true. A toggle copies the map and replaces one key:
   * turning `parent` off in `{teacher: true, parent: true}` reports `{teacher: true, parent:
   * false}`.
   */
  onChange: (allowed: AllowedTypes) => void
}

/** A radio button for "only these account types", with the list of types. */
export const AccountTypesOption = ({text, allowedTypes, accountTypes, onChange}: Props) => (
  <>
    <Checkbox
      radio
      checked={Boolean(allowedTypes)}
      text={text}
      onChange={isOn => isOn && onChange(Object.fromEntries(accountTypes.map(({key}) => [key, true])))}
    />
    {allowedTypes ? (
      <ScrollView nestedScrollEnabled style={styles.types}>
        <Multiselect
          items={accountTypes.map(type => ({...type, value: allowedTypes[type.key] === true}))}
          onToggle={(key, isOn) => onChange({...allowedTypes, [key]: isOn})}
        />
      </ScrollView>
    ) : null}
  </>
)

/**
 * The list is as high as its content up to half the window, and scrolls beyond that.
 */
const styles = StyleSheet.create({
  types: {flexGrow: 0, maxHeight: 0.5 * Glob.get('dimensions').height, marginLeft: 35},
})
