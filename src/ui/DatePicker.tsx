import dayjs from 'dayjs'
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {DateSheet} from './DateSheet'
import type {DateRange} from './days'
import {FieldHeading} from './FieldHeading'
import {Icon} from './icons/Icon'
import {Text} from './Text'
import {Touchable} from './Touchable'

type Props = {
  selectedDate?: Date | null
  onDateChange: (date: Date) => void
  header?: string
  description?: string
  validRange?: DateRange | null
  noHeaderMargin?: boolean
  noVerticalMargins?: boolean
}

/** Shows a day; a tap lets another be picked. */
export function DatePicker({
  selectedDate,
  onDateChange,
  header,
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
      <FieldHeading text={header} />
      {description ? <Text>{description}</Text> : null}
      <View style={[styles.row, {marginTop: noVerticalMargins ? 0 : 10}]}>
        <Touchable
          style={styles.button}
          accessibilityLabel={header ? `${header}: ${text}` : text}
          onPress={() => setIsOpen(true)}
        >
          <Text style={styles.text}>{text}</Text>
          <Icon icon="calendar" size={20} color="gray" />
        </Touchable>
      </View>
      {isOpen ? (
        <DateSheet date={selectedDate} validRange={validRange} onPick={onDateChange} onClose={() => setIsOpen(false)} />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row'},
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: '#e0e0e0',
    borderRadius: 8,
    backgroundColor: 'white',
  },
  text: {fontSize: 16, color: 'black'},
})
