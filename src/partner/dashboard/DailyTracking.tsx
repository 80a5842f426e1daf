import {type ReactNode, useMemo} from 'react'
import {StyleSheet, View} from 'react-native'
import {getSuperLightColor} from '#/core/colors'
import {iconIDs} from '#/core/icons'
import {reasonOf} from '#/core/outcomes'
import type {Child} from '#/core/partnerRecords'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Skeleton} from '#/ui/Skeleton'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {partnerScreenAccent} from '../partnerScreenAccent'
import {SoftButton} from '../SoftButton'
import {dayLog, type Entry} from './careLog'
import {DayChooser} from './DayChooser'
import {CardContent, EmptyText, InfoCard} from './InfoCard'
import type {useCareLog} from './useCareLog'

type Props = {child: Child; careLog: ReturnType<typeof useCareLog>}

/** The teachers' records about the child on one day: events by hour, then notes and meals. */
export function DailyTracking({child, careLog: {log, day, selectDay, readLog, hasShownOtherDay}}: Props) {
  const navigation = useNavigation()
  const {events, dailyTrackingLink: url} = log.value ?? {}
  const {hours, notes, meals} = useMemo(() => dayLog(events ?? [], child.first_name), [events, child.first_name])
  const isEmpty = [hours, notes, meals].every(({length}) => length === 0)
  // The card is hidden if nothing was recorded today. But after it has shown another day, it always stays visible, so
  // that the user can switch back.
  if (log.value && isEmpty && !url && !hasShownOtherDay) return null

  const openReport = async () => {
    Analytics.logEvent('touch_wfChildDashboard_openFullDailyTracking')
    try {
      // The link expires after some hours, so this requests a new one.
      const link = (await readLog())?.dailyTrackingLink ?? url
      if (link && navigation.isFocused()) navigation.push('webNav', {title: 'Daily Tracking', url: link})
    } catch (error) {
      Util.alert("That didn't load", reasonOf(error))
    }
  }
  return (
    <InfoCard title="Daily Tracking">
      <DayChooser day={day} onChange={selectDay} />
      <CardContent wait={log} placeholder={<EntrySkeletons />}>
        {isEmpty ? <EmptyText text="✓ No events recorded on this day" /> : null}
        {hours.map(({label, entries}) => (
          <View key={label} style={styles.group}>
            {label ? (
              <Text role="heading" aria-level={3} style={styles.hour}>
                {label}
              </Text>
            ) : null}
            {entries.map(entry => (
              <EntryCard key={entry.id} entry={entry} />
            ))}
          </View>
        ))}
        <Block title="Notes" icon="edit" entries={notes} renderEntry={entry => <Note key={entry.id} note={entry} />} />
        <Block
          title="Meals"
          icon={iconIDs['food-apple-outline']}
          entries={meals}
          renderEntry={entry => <EntryCard key={entry.id} entry={entry} />}
        />
        {url ? (
          <SoftButton text="View Full Daily Tracking Report" icon={iconIDs['external-link']} onPress={openReport} />
        ) : null}
      </CardContent>
    </InfoCard>
  )
}

function EntryCard({entry: {icon, label, time, text}}: {entry: Entry}) {
  const color = partnerScreenAccent()
  return (
    <View style={styles.entry}>
      <View style={[styles.icon, {backgroundColor: getSuperLightColor(color)}]}>
        <Icon icon={icon} size={18} color={asTextOnWhite(color)} />
      </View>
      <View style={styles.words}>
        <View style={styles.line}>
          <Text style={styles.label}>{label}</Text>
          <Text style={styles.time}>{time}</Text>
        </View>
        <Text style={styles.text}>{text}</Text>
      </View>
    </View>
  )
}

const Note = ({note: {text, author, time}}: {note: Entry}) => (
  <View style={[styles.entry, styles.note]}>
    <Text style={styles.quote}>"{text}"</Text>
    <View style={styles.line}>
      <Text style={[styles.time, styles.author]}>{author}</Text>
      <Text style={styles.time}>{time}</Text>
    </View>
  </View>
)

type BlockProps = {title: string; icon: string; entries: Entry[]; renderEntry: (entry: Entry) => ReactNode}

const Block = ({title, icon, entries, renderEntry}: BlockProps) =>
  entries.length > 0 ? (
    <View style={styles.group}>
      <View style={styles.heading}>
        <Icon icon={icon} size={20} color={asTextOnWhite(partnerScreenAccent())} />
        <Text role="heading" aria-level={3} style={styles.headingText}>
          {title}
        </Text>
      </View>
      {entries.map(renderEntry)}
    </View>
  ) : null

const EntrySkeletons = () => (
  <>
    <Skeleton width={64} height={24} />
    {[1, 2, 3, 4, 5, 6].map(n => (
      <View key={n} style={styles.entry}>
        <Skeleton width={36} height={36} />
        <View style={[styles.words, {gap: 8}]}>
          <Skeleton width="40%" height={12} />
          <Skeleton width="70%" height={12} />
        </View>
      </View>
    ))}
  </>
)

const styles = StyleSheet.create({
  group: {gap: 8},
  hour: {
    alignSelf: 'flex-start',
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '600',
    color: palette.cardText,
    backgroundColor: palette.borderLight,
  },
  entry: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderRadius: 12,
    backgroundColor: palette.paleBackground,
  },
  icon: {width: 36, height: 36, alignItems: 'center', justifyContent: 'center', borderRadius: 18},
  words: {flex: 1, gap: 2},
  line: {flexDirection: 'row', justifyContent: 'space-between', gap: 12},
  label: {flexShrink: 1, fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  time: {flexShrink: 0, fontSize: 13, color: palette.cardTextMuted},
  text: {fontSize: 15, color: palette.cardText},
  note: {flexDirection: 'column', alignItems: 'stretch', gap: 8},
  quote: {fontSize: 16, fontStyle: 'italic', lineHeight: 22, color: palette.cardTitle},
  author: {flexShrink: 1},
  heading: {flexDirection: 'row', alignItems: 'center', gap: 8, paddingTop: 6},
  headingText: {fontSize: 16, fontWeight: 'bold', color: palette.cardTitle},
})
