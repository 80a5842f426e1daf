import dayjs from 'dayjs'
import {StyleSheet, View} from 'react-native'
import {getSuperLightColor} from '#/core/colors'
import {iconIDs} from '#/core/icons'
import {Analytics} from '#/services/Analytics'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnTint, asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {partnerScreenAccent} from '../partnerScreenAccent'

type Props = {
  /** Any time of the selected day. */
  day: Date
  onChange: (day: Date) => void
}

export function DayChooser({day, onChange}: Props) {
  const now = dayjs()
  const selectedDay = dayjs(day)
  const color = asTextOnTint(partnerScreenAccent())
  const selectDay = (event: string, newDay: Date) => {
    Analytics.logEvent(`touch_wfChildDashboard_${event}`)
    onChange(newDay)
  }
  return (
    <View style={styles.row}>
      <Arrow
        icon={iconIDs['chevron-left']}
        label="Previous day"
        onPress={() => selectDay('goToPreviousDay', selectedDay.subtract(1, 'day').toDate())}
      />
      <View style={styles.middle}>
        <Text aria-live="polite" style={styles.date}>
          {selectedDay.format(selectedDay.year() === now.year() ? 'ddd, MMM D' : 'ddd, MMM D, YYYY')}
        </Text>
        {selectedDay.isSame(now, 'day') ? null : (
          <Touchable
            hitSlop={8}
            style={[styles.today, {backgroundColor: getSuperLightColor(partnerScreenAccent())}]}
            onPress={() => selectDay('goToToday', new Date())}
          >
            <Text style={[styles.todayText, {color}]}>Jump to Today</Text>
          </Touchable>
        )}
      </View>
      <Arrow
        icon={iconIDs['chevron-right']}
        label="Next day"
        // From today, the user can go on to tomorrow, but no further.
        disabled={selectedDay.isAfter(now)}
        onPress={() => selectDay('goToNextDay', selectedDay.add(1, 'day').toDate())}
      />
    </View>
  )
}

type ArrowProps = {icon: string; label: string; disabled?: boolean; onPress: () => void}

const Arrow = ({icon, label, disabled, onPress}: ArrowProps) => (
  <Touchable
    accessibilityLabel={label}
    disabled={disabled}
    style={[styles.arrow, !disabled && styles.raised]}
    onPress={onPress}
  >
    <Icon icon={icon} size={24} color={disabled ? '#ccc' : asTextOnWhite(partnerScreenAccent())} />
  </Touchable>
)

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', minHeight: 60},
  middle: {flex: 1, alignItems: 'center', gap: 6},
  date: {fontSize: 17, fontWeight: 'bold', color: palette.cardTitle},
  today: {paddingHorizontal: 12, paddingVertical: 5, borderRadius: 14},
  todayText: {fontSize: 13, fontWeight: '600'},
  arrow: {width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 22},
  raised: {backgroundColor: 'white', boxShadow: '0 1px 4px rgba(0, 0, 0, 0.2)'},
})
