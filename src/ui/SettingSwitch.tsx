import {type ReactNode, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {FieldHeading} from './FieldHeading'
import {OnOff} from './SegmentedControl'

type Props = {
  header: string
  /** A small element after the header, such as a logo. */
  mark?: ReactNode
  description?: ReactNode
  /** The stored value, which may load later. Undefined means off. */
  value: boolean | null | undefined
  /**
   * May return the promise of saving the value, best through `save`. Then the update is optimistic: the switch shows
   * the new state at once, and goes back if it can't be saved.
   */
  onChange: (value: boolean) => unknown
  off?: string
  on?: string
  color?: string
}

/** A row of a settings screen that can be on or off. */
export function SettingSwitch({header, mark, description, value: storedValue, onChange, off, on, color}: Props) {
  const [pendingChange, setPendingChange] = useState<{value: boolean; storedBefore: Props['value']}>()
  // A newly stored value overrides an earlier tap.
  if (pendingChange && pendingChange.storedBefore !== storedValue) setPendingChange(undefined)

  const change = async (value: boolean) => {
    const saving = onChange(value)
    if (!(saving instanceof Promise)) return
    const thisChange = {value, storedBefore: storedValue}
    setPendingChange(thisChange)
    const isSaved = await saving.catch(() => false)
    if (isSaved === false) setPendingChange(latest => (latest === thisChange ? undefined : latest))
  }

  return (
    <View style={styles.row}>
      <FieldHeading text={header} mark={mark} description={description} />
      <View style={styles.options}>
        <OnOff
          label={header}
          off={off}
          on={on}
          color={color}
          isOn={pendingChange ? pendingChange.value : Boolean(storedValue)}
          onChange={value => void change(value)}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {width: '100%', marginTop: 20},
  options: {flexDirection: 'row', marginTop: 10},
})
