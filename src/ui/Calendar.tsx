import dayjs, {type Dayjs} from 'dayjs'
import {useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {Choice} from './Choice'
import {type DateRange, isWithin, weeksOf, yearsOf} from './days'
import {Icon} from './icons/Icon'
import {palette} from './palette'
import {asTextOnWhite} from './readable'
import {Text} from './Text'
import {Touchable} from './Touchable'
import {useToday} from './useToday'

type Props = {selected: Dayjs | null; range?: DateRange; onPick: (day: Dayjs) => void}

/** One month, from which the user picks a day. A tap on the month's name lists the years. */
export function Calendar({selected, range, onPick}: Props) {
  const [month, setMonth] = useState(() => selected ?? initialMonth(range))
  const [isPickingYear, setIsPickingYear] = useState(false)
  const today = useToday()

  return (
    <View style={styles.calendar}>
      <View style={styles.months}>
        <Touchable
          accessibilityLabel="Previous"
          style={styles.turn}
          onPress={() => setMonth(month.subtract(1, 'month'))}
        >
          <Icon set="Ionicons" name="chevron-back" size={22} color={palette.textBody} />
        </Touchable>
        <Touchable aria-expanded={isPickingYear} style={styles.month} onPress={() => setIsPickingYear(!isPickingYear)}>
          <Text style={styles.monthText}>{month.format('MMMM YYYY')}</Text>
          <Icon set="Ionicons" name={isPickingYear ? 'caret-up' : 'caret-down'} size={12} color={palette.textBody} />
        </Touchable>
        <Touchable accessibilityLabel="Next" style={styles.turn} onPress={() => setMonth(month.add(1, 'month'))}>
          <Icon set="Ionicons" name="chevron-forward" size={22} color={palette.textBody} />
        </Touchable>
      </View>

      {isPickingYear ? (
        <ScrollView role="radiogroup" aria-label="Year" contentContainerStyle={styles.years}>
          {yearsOf(range).map(year => (
            <Choice
              key={year}
              text={year}
              style={styles.year}
              isSelected={year === month.year()}
              onPress={() => {
                setMonth(month.year(year))
                setIsPickingYear(false)
              }}
            />
          ))}
        </ScrollView>
      ) : (
        <View role="radiogroup" aria-label="Day">
          <View style={styles.week} aria-hidden>
            {['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'].map(name => (
              <Text key={name} style={[styles.cell, styles.weekday]}>
                {name.charAt(0)}
              </Text>
            ))}
          </View>
          {weeksOf(month).map(week => (
            <View key={week[0]?.valueOf()} style={styles.week}>
              {week.map(day => (
                <View key={day.valueOf()} style={styles.cell}>
                  {day.isSame(month, 'month') ? (
                    <Choice
                      text={day.date()}
                      label={day.format('MMMM D, YYYY')}
                      style={styles.day}
                      isSelected={day.isSame(selected, 'day')}
                      isMarked={day.isSame(today, 'day')}
                      disabled={!isWithin(day, range)}
                      onPress={() => onPick(day)}
                    />
                  ) : null}
                </View>
              ))}
            </View>
          ))}
        </View>
      )}
    </View>
  )
}

/** Today, or the nearest day in the range. */
function initialMonth({startDate, endDate}: DateRange = {}) {
  const today = dayjs()
  if (startDate && today.isBefore(startDate)) return dayjs(startDate)
  return endDate && today.isAfter(endDate) ? dayjs(endDate) : today
}

const styles = StyleSheet.create({
  calendar: {flex: 1, width: '100%', maxWidth: 420, alignSelf: 'center', padding: 12},
  months: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: 8},
  turn: {padding: 12},
  month: {flexDirection: 'row', alignItems: 'center', gap: 6, padding: 10},
  monthText: {fontSize: 16, fontWeight: '600', color: palette.textPrimary},
  week: {flexDirection: 'row'},
  cell: {flex: 1, alignItems: 'center', paddingVertical: 3},
  weekday: {textAlign: 'center', fontSize: 12, color: asTextOnWhite('#868686')},
  years: {flexDirection: 'row', flexWrap: 'wrap'},
  day: {width: 40},
  year: {width: '25%'},
})
