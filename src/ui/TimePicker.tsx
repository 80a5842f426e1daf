import dayjs from 'dayjs'
import {useState} from 'react'
import {PickerButton} from './PickerButton'
import {TimeSheet} from './TimeSheet'

type Props = {
  selectedDate?: Date | null
  /** Called with the same day at the new time. */
  onDateChange: (date: Date) => void
  /** Text colour, for example to warn that the time has passed. */
  color?: string
}

/** Shows a time. A tap opens a sheet to pick another one. Used beside a `DatePicker`. */
export function TimePicker({selectedDate, onDateChange, color}: Props) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <PickerButton
        text={selectedDate ? dayjs(selectedDate).format('h:mm A') : 'Select Time'}
        icon="schedule"
        color={color}
        onPress={() => setIsOpen(true)}
      />
      {isOpen ? <TimeSheet date={selectedDate} onPick={onDateChange} onClose={() => setIsOpen(false)} /> : null}
    </>
  )
}
