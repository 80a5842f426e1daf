import dayjs from 'dayjs'
import {ScrollView, StyleSheet, View} from 'react-native'
import {RenderHTML} from '#/blocks/html/RenderHTML'
import {iconIDs} from '#/core/icons'
import type {Routes, ScreenProps} from '#/core/routes'
import {addToCalendar} from '#/device/calendar'
import {share} from '#/device/share'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {NavBar} from '#/ui/NavBar'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {useDoubleTapGuard} from '#/ui/useDoubleTapGuard'
import {useWhen} from '#/ui/useWhen'
import {WebPageMetaTitle} from '#/ui/WebPageMetaTitle'
import {isAllDay} from './listEvents'

type EventDetails = Routes['eventDetail']['event']

const formatTime = (time: EventDetails['startTime'] = '') => dayjs(time).format('h:mm a')
/** For an event of a day or longer, this is its duration, such as "All day" or "3 days". */
const timeSpanOf = ({startTime, endTime = startTime, durationInDays, timeText}: EventDetails) =>
  durationInDays > 0 ? timeText : `${formatTime(startTime)} – ${formatTime(endTime)}`

const shareText = (event: EventDetails) =>
  [
    `Event: ${event.event ?? ''}`,
    `Time: ${timeSpanOf(event)}`,
    `Day: ${dayjs(event.day).format('dddd, MMM D')}`,
    `Place: ${event.location || 'None specified'}`,
  ].join('\n')

/** The details of a calendar event. */
export function EventDetail({route}: ScreenProps<'eventDetail'>) {
  const event = route?.params?.event
  useWhen(event, newEvent => Analytics.logEvent('view_eventDetail', propertiesOf(newEvent)))
  // Hooks must come before the early return, but `addEvent` needs the event, so it is defined below.
  const addOnce = useDoubleTapGuard(() => addEvent())
  if (!event) return <ScreenContainer title="Event" />

  const {event: title = '', location = '', day, startTime, endTime, details = '', htmlLink} = event
  const addEvent = () => {
    Analytics.logEvent('touch_eventDetail_addToCalendar', propertiesOf(event))
    const allDay = isAllDay(event)
    const [start, end] = [startTime, endTime || startTime].map(time => dayjs(time).toDate())
    if (!start || !end) return
    addToCalendar({title, start, end, allDay, location, notes: details}).catch(() =>
      Util.alert(
        "We couldn't open your calendar",
        "Please look into your phone's settings whether this app may add to your calendar.",
      ),
    )
  }
  const openLink = (link: string) => {
    Analytics.logEvent('touch_eventDetail_GoogleCalendarLink', propertiesOf(event))
    Util.openURL(link)
  }

  return (
    <ScreenContainer
      navbar={<NavBar screenType="share" text="Event" onShare={() => void share(shareText(event)).catch(() => {})} />}
      outerStyle={styles.screen}
    >
      <WebPageMetaTitle title={title} />
      <View style={styles.card}>
        <View style={styles.head}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Text style={styles.place}>{location}</Text>
        </View>
        <View style={styles.when}>
          <View style={styles.badge}>
            <View style={[styles.tint, {backgroundColor: asTextOnWhite(Rex.getConfig()?.colors?.button)}]} />
            <Text style={styles.number}>{dayjs(day).format('DD')}</Text>
          </View>
          <View style={styles.times}>
            <Text style={styles.date}>{dayjs(day).format('MMM D')}</Text>
            <View style={styles.line}>
              <Text style={styles.weekday}>{dayjs(day).format('dddd')}</Text>
              <Text style={styles.time}>{timeSpanOf(event)}</Text>
            </View>
          </View>
        </View>
        <View style={styles.buttons}>
          <Button
            small
            flat
            text="Add to Calendar"
            icon={iconIDs['calendar-plus']}
            textStyle={styles.label}
            onPress={addOnce}
          />
          {htmlLink ? (
            <Button
              small
              flat
              outline
              text="Google Cal Link"
              icon={iconIDs['calendar-export']}
              textStyle={styles.label}
              onPress={() => openLink(htmlLink)}
            />
          ) : null}
        </View>
        {details ? (
          <>
            <Text style={styles.place}>Details:</Text>
            <ScrollView style={styles.details} nestedScrollEnabled>
              {details.includes('<') && details.includes('>') ? (
                <RenderHTML code={details.replace('<html-blob>', '').replace('</html-blob>', '')} />
              ) : (
                <Text style={styles.text}>{details}</Text>
              )}
            </ScrollView>
          </>
        ) : null}
      </View>
    </ScreenContainer>
  )
}

const propertiesOf = ({event, day, location, startTime, endTime, details}: EventDetails) => ({
  event_name: event,
  event_day: day,
  event_location: location,
  event_startTime: startTime,
  event_endTime: endTime,
  event_details: details,
})

const {width, height} = Glob.get('dimensions')
const badge = 0.16 * width

const styles = StyleSheet.create({
  screen: {backgroundColor: Glob.get('extremely light gray')},
  card: {padding: 18, borderRadius: 14, backgroundColor: 'white', ...shadow(0.12, 8)},
  head: {paddingBottom: 14, borderBottomWidth: 1, borderColor: '#ddd'},
  title: {fontSize: 22, fontWeight: 'bold'},
  place: {marginTop: 4, fontSize: 16, fontStyle: 'italic', color: Glob.get('gray')},
  when: {flexDirection: 'row', alignItems: 'center', gap: 14, marginVertical: 18},
  badge: {
    width: badge,
    height: badge,
    borderRadius: badge / 2,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.textSecondary,
  },
  tint: {position: 'absolute', inset: 0, opacity: 0.5},
  number: {fontSize: 26, fontWeight: 'bold', color: 'white'},
  times: {flex: 1},
  date: {fontSize: 20},
  line: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 6},
  weekday: {fontSize: 16, color: Glob.get('gray')},
  time: {flexGrow: 1, fontSize: 16, fontWeight: 'bold', textAlign: 'right'},
  buttons: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', marginBottom: 10},
  label: {fontWeight: 'bold'},
  details: {maxHeight: (3 / 8) * height, marginTop: 8},
  text: {fontSize: 16, lineHeight: 23},
})
