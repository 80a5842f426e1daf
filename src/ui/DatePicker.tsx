import dayjs from 'dayjs'
import {useState} from 'react'
import {View} from 'react-native'
import {DateSheet} from './DateSheet'
import type {DateRange} from './days'
import {FieldHeading} from './FieldHeading'
import {PickerButton} from './PickerButton'

type Props = {
  selectedDate?: Date | null
  onDateChange: (date: Date) => void
  header?: string
  /** Accessible name, if there is no header. */
  label?: string
  description?: string
  validRange?: DateRange | null
  noHeaderMargin?: boolean
  noVerticalMargins?: boolean
}

/** Shows a date. A tap opens a sheet to pick another one. */
export function DatePicker({
  selectedDate,
  onDateChange,
  header,
  label = header,
  description,
  validRange,
  noHeaderMargin,
  noVerticalMargins,
}: Props) {
  const [isOpen, setIsOpen] = useState(false)
  const marginTop = header ? (noHeaderMargin ? 0 : 20) : noVerticalMargins ? 0 : 3
  const text = selectedDate ? dayjs(selectedDate).format('MMM D, YYYY') : 'Select Date'

  return (
    <View style={{marginTop}}>
      <FieldHeading text={header} description={description} />
      <View style={{marginTop: noVerticalMargins ? 0 : 10}}>
        <PickerButton text={text} label={label} icon="calendar" onPress={() => setIsOpen(true)} />
      </View>
      {isOpen ? (
        <DateSheet date={selectedDate} validRange={validRange} onPick={onDateChange} onClose={() => setIsOpen(false)} />
      ) : null}
    </View>
  )
}
