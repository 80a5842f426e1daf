import dayjs, {type Dayjs} from 'dayjs'
import {useState} from 'react'
import {Calendar} from './Calendar'
import {type DateRange, insertSlashes, isWithin, parseDay} from './days'
import {NumberPadField} from './NumberPadField'
import {PickerSheet} from './PickerSheet'

type Props = {
  date?: Date | null
  validRange?: DateRange | null
  onPick: (date: Date) => void
  onClose: () => void
}

/** A sheet to pick or type a date. Closes as soon as a valid one is entered. Render it only while it is open. */
export function DateSheet({date, validRange, onPick, onClose}: Props) {
  const [isTyping, setIsTyping] = useState(false)
  const range = validRange ?? undefined
  const selected = date ? dayjs(date) : null
  const pick = (day: Dayjs) => {
    onPick(day.toDate())
    onClose()
  }

  return (
    <PickerSheet
      title="Select a date"
      selectedText={selected?.format('ddd, MMM D, YYYY')}
      onSave={selected ? () => pick(selected) : undefined}
      onClose={onClose}
      textEntry={{
        isActive: isTyping,
        onToggle: setIsTyping,
        typeLabel: 'Type in a date',
        pickLabel: 'Pick a date from the calendar',
        pickIcon: 'calendar-month-outline',
      }}
    >
      {isTyping ? (
        <DateField range={range} onPick={pick} />
      ) : (
        <Calendar selected={selected} range={range} onPick={pick} />
      )}
    </PickerSheet>
  )
}

function DateField({range, onPick}: {range?: DateRange; onPick: (day: Dayjs) => void}) {
  const [text, setText] = useState('')
  return (
    <NumberPadField
      label="Date"
      placeholder="MM/DD/YYYY"
      value={text}
      onChangeText={input => {
        const day = parseDay(insertSlashes(input))
        if (day && isWithin(day, range)) onPick(day)
        else setText(insertSlashes(input))
      }}
      error={text.length === 10 && "This date can't be chosen."}
    />
  )
}
