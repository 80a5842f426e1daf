import dayjs from 'dayjs'
import {StyleSheet, View} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Checkbox} from '#/ui/Checkbox'
import {DatePicker} from '#/ui/DatePicker'
import {Text} from '#/ui/Text'
import {TimePicker} from '#/ui/TimePicker'
import {ExpandSectionButton} from './ExpandSectionButton'

type Props = {
  isOpen: boolean
  time: Date | null
  isPast: boolean
  onChange: (time: Date | null) => void
  onOpen: () => void
}

/** The same time of day on the next calendar day. */
const tomorrow = () => dayjs().add(1, 'day').toDate()

/**
 * The first and the last day that can be selected. Yesterday can be selected, too, but then the form shows a warning
 * and can't be sent.
 */
const validRange = () => ({
  startDate: dayjs().subtract(1, 'day').toDate(),
  endDate: dayjs().add(2, 'years').toDate(),
})

/** Combines a newly selected day with the time that was selected before. */
const combineDayAndTime = (day: Date, time: Date) =>
  dayjs(day).hour(time.getHours()).minute(time.getMinutes()).second(0).millisecond(0).toDate()

/** Selects when to send a notification: immediately or at a scheduled time. */
export function DeliveryTime({isOpen, time, isPast, onChange, onOpen}: Props) {
  if (!isOpen) {
    return (
      <>
        <Text>This message will send immediately</Text>
        <ExpandSectionButton
          text="Schedule Send"
          onPress={() => {
            Analytics.logEvent('touch_sendPushNotification_setDeliveryTime')
            onOpen()
            onChange(tomorrow())
          }}
        />
      </>
    )
  }
  const warningColor = Glob.get('dangerRed')
  return (
    <View role="radiogroup" aria-label="Delivery time">
      <Checkbox radio text="Send immediately" checked={!time} onChange={() => onChange(null)} />
      <Checkbox
        radio
        text={time ? 'Send at this scheduled time:' : 'Send at a scheduled time'}
        checked={Boolean(time)}
        onChange={() => onChange(time ?? tomorrow())}
      />
      {time ? (
        <View style={styles.pickers}>
          <DatePicker
            selectedDate={time}
            validRange={validRange()}
            onDateChange={day => onChange(combineDayAndTime(day, time))}
          />
          <TimePicker selectedDate={time} color={isPast ? warningColor : undefined} onDateChange={onChange} />
        </View>
      ) : null}
      {isPast ? <Text style={{color: warningColor}}>Please select a future scheduled send time</Text> : null}
    </View>
  )
}

const styles = StyleSheet.create({pickers: {marginLeft: 20, marginVertical: 8, gap: 8}})
