import dayjs from 'dayjs'
import {useMemo, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {calendarPage} from '#/core/google'
import type {PortalParams, ScreenProps} from '#/core/routes'
import {truncate} from '#/core/text'
import type {EventSources} from '#/data/events'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {BackgroundContext} from '#/ui/background'
import {ListScreen} from '#/ui/ListScreen'
import {NavBarButton} from '#/ui/NavBarButton'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {useRead} from '#/ui/reading'
import {SearchBar} from '#/ui/SearchBar'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'
import {useScreenView} from '#/ui/useScreenView'
import {useToday} from '#/ui/useToday'
import {ScreenSettingsButton} from '../ScreenSettingsButton'
import {useMayEdit} from '../useMayEdit'
import {useScreenContent} from '../useScreenContent'
import {type EventSection, type ListedEvent, listEvents, searchEvents} from './listEvents'

type Content = EventSources & {title?: string; splitUpMultiDayEvents?: boolean}

type Props = Partial<ScreenProps<'events'>> & {
  /** Only for the editor's preview: the key of the edited screen. A new screen has none yet. */
  navName?: string
  /** Only for the editor's preview: the unsaved settings of the edited screen. */
  portalContentOverride?: Content
}

/** Loads the events. If that fails, the screen shows an empty list with a message. */
const readEvents = async (content: Content) => {
  const {splitUpMultiDayEvents, numberOfEventsToLoad = 100, ...sources} = content
  // The list may contain empty texts: calendars that an admin has added without entering their ids.
  const googleCalendarIDs = sources.googleCalendarIDs?.filter(id => id.trim())
  try {
    const events = await Database.fetchEvents({...sources, googleCalendarIDs, numberOfEventsToLoad})
    return {events, splitUpMultiDayEvents, failed: false}
  } catch {
    return {events: [], failed: true}
  }
}

type Row = {key: string; title: string} | {key: string; event: ListedEvent}

const rowsOf = (sections: EventSection[]): Row[] =>
  sections.flatMap(({title, data}) => [
    {key: title, title},
    ...data.map((event, index) => ({key: `${title} ${event.key || 'nokey'}-${index}`, event})),
  ])

/** The events of a calendar from today on. */
export function Events({route, navName: previewedNavName, portalContentOverride}: Props) {
  useScreenView('events')
  const navigation = useNavigation()
  const params: Partial<PortalParams> = route?.params ?? {}
  const navName = previewedNavName ?? params.navName ?? ''
  const mayEdit = useMayEdit(navName)
  const content = useScreenContent<Content>(navName, portalContentOverride)
  const events = useRead(async () => (content.value ? readEvents(content.value) : null), [content.value])

  const loaded = events.value
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: `today` updates a page that stays open overnight.
  const allSections = useMemo(() => listEvents(loaded?.events ?? [], loaded?.splitUpMultiDayEvents), [loaded, today])
  // The search phrase, and the events that were loaded when it was entered. After a reload, all events are shown, even
  // if the search field still contains the phrase.
  const [search, setSearch] = useState({phrase: '', events: loaded})
  const phrase = search.events === loaded ? search.phrase : ''
  const sections = phrase ? searchEvents(allSections, phrase) : allSections

  const {title: storedTitle, googleCalendarID} = content.value ?? {}
  const title = storedTitle || (!content.value && params.txtName) || 'Events'
  const showMonth = (calendarID: string) => {
    Analytics.logEvent('touch_events_calendarView')
    navigation.push('webNav', {title, url: calendarPage(calendarID)})
  }

  return (
    <ListScreen
      title={title}
      RightButton={
        googleCalendarID ? (
          <NavBarButton data={{icon: 'calendar'}} label="Month view" onPress={() => showMonth(googleCalendarID)} />
        ) : null
      }
      RightButtonSecondary={
        mayEdit ? <ScreenSettingsButton params={params} event="touch_events_pressSettingsButton" /> : null
      }
      header={
        <BackgroundContext value={palette.textSecondary}>
          <View style={styles.band}>
            {/* A colour that is readable as text on white is also a readable background for white text. */}
            <View style={[styles.tint, {backgroundColor: asTextOnWhite(Rex.getConfig()?.colors?.background)}]} />
            <SearchBar
              placeholder="Search events"
              onChangeText={text => {
                Analytics.logEvent('touch_events_search', {search_phrase: text})
                setSearch({phrase: text, events: loaded})
              }}
            />
            <Text style={styles.hint}>Tap any event to view details.</Text>
          </View>
        </BackgroundContext>
      }
      // While the screen's settings load, `events.isLoading` may be false, since there is nothing to read yet.
      wait={[content, {...events, isLoading: !loaded}]}
      rows={rowsOf(sections)}
      rowKey={keyOf}
      renderRow={(row: Row) =>
        'title' in row ? (
          <Text role="heading" style={styles.day}>
            {row.title}
          </Text>
        ) : (
          <EventRow event={row.event} isSearchResult={phrase !== ''} />
        )
      }
      emptyView={
        <>
          <Text style={styles.none}>No events found!</Text>
          {loaded?.failed ? (
            <Text style={styles.none}>We're having trouble connecting to the calendar, sorry 😕</Text>
          ) : null}
        </>
      }
    />
  )
}

const keyOf = ({key}: Row) => key

type EventRowProps = {event: ListedEvent; isSearchResult: boolean}

function EventRow({event, isSearchResult}: EventRowProps) {
  const navigation = useNavigation()
  return (
    <Touchable style={styles.row} onPress={() => navigation.push('eventDetail', {event})}>
      <View style={styles.time}>
        {isSearchResult ? <Text style={styles.when}>{dayjs(event.day).format('MMM D')}</Text> : null}
        <Text style={styles.when}>{event.timeText}</Text>
      </View>
      <View style={styles.what}>
        <Text style={styles.title}>{truncate(event.event || '(No title)', 150)}</Text>
        {event.location ? <Text style={styles.place}>{truncate(event.location, 40)}</Text> : null}
      </View>
    </Touchable>
  )
}

const faint = Glob.get('extremely light gray')

const styles = StyleSheet.create({
  band: {width: '100%', paddingBottom: 12, backgroundColor: palette.textSecondary},
  tint: {position: 'absolute', inset: 0, opacity: 0.5},
  hint: {marginTop: 10, fontSize: 20, fontWeight: 'bold', textAlign: 'center', color: 'white'},
  day: {
    paddingVertical: 6,
    fontSize: 16,
    fontWeight: 'bold',
    textAlign: 'center',
    color: palette.textBody,
    backgroundColor: faint,
  },
  row: {flexDirection: 'row', paddingVertical: 14, paddingHorizontal: 12, borderBottomWidth: 1, borderColor: faint},
  // The minimum fits "10:00 am" on small phones.
  time: {width: Glob.get('dimensions').width / 5, minWidth: 78},
  when: {fontSize: 18, color: Glob.get('gray')},
  what: {flex: 1, marginLeft: 10},
  title: {fontSize: 18},
  place: {marginTop: 2, fontSize: 14, fontStyle: 'italic', color: Glob.get('gray')},
  none: {
    marginTop: 24,
    marginHorizontal: 20,
    fontSize: 18,
    fontStyle: 'italic',
    textAlign: 'center',
    color: palette.textBody,
  },
})
