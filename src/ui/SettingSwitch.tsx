import {type ReactNode, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {FieldHeading} from './FieldHeading'
import {OnOff} from './SwitchOptions'

type Props = {
  header: string
  /** Small things behind the header, such as a logo. */
  mark?: ReactNode
  description?: ReactNode
  /** The stored value, which may arrive later. A missing one counts as off. */
  value: boolean | null | undefined
  /**
   * May give the promise of saving it, best through `save`: then the switch shows the new state at once, and goes back
   * by itself when it couldn't be saved.
   */
  onChange: (value: boolean) => unknown
  off?: string
  on?: string
  color?: string
}

/** One row of a settings screen: something that is on or off. */
export function SettingSwitch({header, mark, description, value: stored, onChange, off, on, color}: Props) {
  const [wish, setWish] = useState<{value: boolean; instead: Props['value']}>()
  // A newly stored value wins over an earlier tap.
  if (wish && wish.instead !== stored) setWish(undefined)

  const change = async (value: boolean) => {
    const saving = onChange(value)
    if (!(saving instanceof Promise)) return
    const mine = {value, instead: stored}
    setWish(mine)
    const isSaved = await saving.catch(() => false)
    if (isSaved === false) setWish(newest => (newest === mine ? undefined : newest))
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
          isOn={wish ? wish.value : Boolean(stored)}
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
