import type {ReactNode} from 'react'
import {ScrollView, StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {Checkbox} from '#/ui/Checkbox'
import {Multiselect} from '#/ui/Multiselect'

type Rights = Record<string, boolean>

type Props = {
  text: ReactNode
  /** By account type; null or undefined allows everybody. */
  allowed?: Rights | null
  accountTypes: {key: string; text: string}[]
  onChange: (allowed: Rights) => void
}

/** The choice to allow something to some account types only, and which. */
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
