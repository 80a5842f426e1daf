import dayjs from 'dayjs'
import {useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {range} from '#/core/lists'
import {Choice} from './Choice'
import {insertColon, parseTime} from './clock'
import {NumberPadField} from './NumberPadField'
import {PickerSheet} from './PickerSheet'
import {Text} from './Text'

type Props = {
  /** Starts with the time of this date, by default the current time. */
  date?: Date | null
  /** Called with the same day at the selected time. */
  onPick: (date: Date) => void
  onClose: () => void
}

const hours = [12, ...range(12).slice(1)]
const minutes = range(12).map(n => 5 * n)
const twoDigits = (number: number) => String(number).padStart(2, '0')

/** A sheet to pick a time in steps of five minutes, or to type the exact one. Render it only while it is open. */
export function TimeSheet({date, onPick, onClose}: Props) {
  const [pickedTime, setPickedTime] = useState(() => dayjs(date ?? undefined))
  const [isTyping, setIsTyping] = useState(false)
  const [text, setText] = useState('')

  const time = isTyping && text ? parseTime(text, pickedTime) : pickedTime
  const half = (time ?? pickedTime).hour() < 12 ? 0 : 12
  const save = time
    ? () => {
        onPick(time.toDate())
        onClose()
      }
    : undefined

  return (
    <PickerSheet
      title="Select a time"
      selectedText={time?.format('h:mm A') ?? '–'}
      onSave={save}
      onClose={onClose}
      textEntry={{
        isActive: isTyping,
        onToggle: isActive => {
          if (time) setPickedTime(time)
          setText('')
          setIsTyping(isActive)
        },
        typeLabel: 'Type in a time',
        pickLabel: 'Pick a time from the clock',
        pickIcon: 'clock-outline',
      }}
    >
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.clock}>
        {isTyping ? (
          <NumberPadField
            label="Time"
            placeholder={pickedTime.format('h:mm')}
            value={text}
            onChangeText={input => setText(insertColon(input))}
            onSubmit={save}
            error={text.length > 3 && !time && "This time can't be chosen."}
          />
        ) : (
          <>
            <Text style={styles.heading}>Hour</Text>
            <View role="radiogroup" aria-label="Hour" style={styles.choices}>
              {hours.map(hour => (
                <Choice
                  key={hour}
                  text={hour}
                  label={`${hour} o'clock`}
                  style={styles.sixth}
                  isSelected={hour % 12 === pickedTime.hour() % 12}
                  onPress={() => setPickedTime(pickedTime.hour((hour % 12) + half))}
                />
              ))}
            </View>
            <Text style={styles.heading}>Minute</Text>
            <View role="radiogroup" aria-label="Minute" style={styles.choices}>
              {minutes.map(minute => (
                <Choice
                  key={minute}
                  text={twoDigits(minute)}
                  label={`${minute} minutes`}
                  style={styles.sixth}
                  isSelected={minute === pickedTime.minute()}
                  onPress={() => setPickedTime(pickedTime.minute(minute))}
                />
              ))}
            </View>
          </>
        )}
        <View role="radiogroup" aria-label="Half of the day" style={[styles.choices, styles.halves]}>
          {['AM', 'PM'].map((name, n) => (
            <Choice
              key={name}
              text={name}
              style={styles.half}
              isSelected={half === 12 * n}
              onPress={() => {
                setPickedTime(pickedTime.hour((pickedTime.hour() % 12) + 12 * n))
                // A leading zero, as in 08:00, would force the time into the morning.
                setText(text.replace(/^0(?=\d:)/, ''))
              }}
            />
          ))}
        </View>
      </ScrollView>
    </PickerSheet>
  )
}

const styles = StyleSheet.create({
  clock: {width: '100%', maxWidth: 420, alignSelf: 'center', padding: 12},
  heading: {marginTop: 8, marginBottom: 4, paddingLeft: 8, fontSize: 14, color: '#5D5D5C'},
  choices: {flexDirection: 'row', flexWrap: 'wrap', rowGap: 6},
  sixth: {width: `${100 / 6}%`},
  halves: {marginTop: 20, justifyContent: 'center', gap: 12},
  half: {width: 80, borderColor: '#E4E4E4'},
})
