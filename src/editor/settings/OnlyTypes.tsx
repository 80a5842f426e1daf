import type {ReactNode} from 'react'
import {ScrollView, StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {Checkbox} from '#/ui/Checkbox'
import {Multiselect} from '#/ui/Multiselect'

type AllowedTypes = Record<string, boolean>

type Props = {
  text: ReactNode
  /** Keyed by account type. Null or undefined allows everybody. */
  allowed?: AllowedTypes | null
  accountTypes: {key: string; text: string}[]
  onChange: (allowed: AllowedTypes) => void
}

/** A radio button that allows something only for some account types, with the list of these types. */
export const OnlyTypes = ({text, allowed, accountTypes, onChange}: Props) => (
  <>
    <Checkbox
      radio
      checked={Boolean(allowed)}
      text={text}
      onChange={isOn => isOn && onChange(Object.fromEntries(accountTypes.map(({key}) => [key, true])))}
    />
    {allowed ? (
      <ScrollView nestedScrollEnabled style={styles.types}>
        <Multiselect
          items={accountTypes.map(type => ({...type, value: allowed[type.key] === true}))}
          onToggle={(key, isOn) => onChange({...allowed, [key]: isOn})}
        />
      </ScrollView>
    ) : null}
  </>
)

const styles = StyleSheet.create({
  types: {flexGrow: 0, maxHeight: 0.5 * Glob.get('dimensions').height, marginLeft: 35},
})
