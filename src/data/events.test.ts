import {type EventSources, fetchEvents} from './events'

const now = new Date(2027, 2, 9, 20)
const day = 86_400_000
const at = (milliseconds: number) => new Date(now.getTime() + milliseconds).toISOString()

/** Responses, by a part of the URL. */
let responses: Record<string, string>
let requestedURLs: URL[]

beforeEach(() => {
  jest.useFakeTimers({now, doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate']})
  responses = {}
  requestedURLs = []
  jest.spyOn(global, 'fetch').mockImplementation(async address => {
    requestedURLs.push(new URL(String(address)))
    const path = Object.keys(responses).find(part => String(address).includes(part))
    return new Response(path ? responses[path] : '{"items": [], "values": []}')
  })
})

afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

type Item = {id: string; start: {dateTime?: string; date?: string}; end?: object; kind?: string; summary?: string}
const calendar = (...items: Item[]) => JSON.stringify({items: items.map(item => ({kind: 'calendar#event', ...item}))})
const keys = async (sources: EventSources) => (await fetchEvents(sources)).map(({key}) => key)

const emptyFile = 'BEGIN:VCALENDAR\r\nEND:VCALENDAR'

test.each<[string, EventSources, string[]]>([
  [
    'several calendars',
    {googleCalendarIDs: ['a', 'b'], googleCalendarID: 'c', iCalURL: 'https://x.example.org/file'},
    ['/a/', '/b/'],
  ],
  ['an empty list of calendars', {googleCalendarIDs: [], googleSheetID: 's'}, []],
  [
    'one calendar',
    {googleCalendarID: ' en.us#holiday@v.example.org\n', googleSheetID: 's'},
    ['/en.us%23holiday@v.example.org/'],
  ],
  ['a calendar file', {iCalURL: 'https://x.example.org/file', googleSheetID: 's'}, ['/file']],
  ['a spreadsheet', {googleSheetID: 's'}, ['/s/values/events']],
  ['nothing', {}, []],
])('only the first source that is given is read: %s', async (_, sources, paths) => {
  responses['/file'] = emptyFile
  await fetchEvents(sources)
  expect(requestedURLs).toHaveLength(paths.length)
  for (const [n, path] of paths.entries()) expect(requestedURLs[n]?.pathname).toContain(path)
})

test.each([
  [undefined, '100'],
  [0, '100'],
  [600, '100'],
  [500, '500'],
  ['25', '25'],
])('with %s events to load, each calendar is asked for %s', async (numberOfEventsToLoad, size) => {
  await fetchEvents({googleCalendarID: 'a', numberOfEventsToLoad})
  expect(requestedURLs[0]?.searchParams.get('maxResults')).toBe(size)
})

test('calendars return events from yesterday until almost a year from now, in order', async () => {
  const lastMoment = new Date(2028, 2, 7, 20).toISOString()
  responses['/a/'] = calendar(
    {id: 'a day ago', start: {dateTime: at(-day)}},
    {id: 'still going on', start: {date: '2027-03-01'}, end: {date: '2027-03-12'}},
    {id: 'just within', start: {dateTime: at(-day + 1)}},
    {id: 'all of today', start: {date: '2027-03-09'}, end: {date: '2027-03-10'}},
    {id: 'same time, first calendar', start: {dateTime: at(day)}},
    {id: 'too far', start: {dateTime: lastMoment}},
    {id: 'placeholder', start: {dateTime: at(day)}, summary: 'Warning: No events available'},
    {id: 'no event', start: {dateTime: at(day)}, kind: 'calendar#other'},
  )
  responses['/b/'] = calendar(
    {id: 'same time, second calendar', start: {dateTime: at(day)}},
    {id: 'soon', start: {dateTime: at(1)}},
  )
  await expect(keys({googleCalendarIDs: ['a', 'b']})).resolves.toEqual([
    'still going on',
    'just within',
    'all of today',
    'soon',
    'same time, first calendar',
    'same time, second calendar',
  ])
})

test('an all-day event keeps its dates when `hoursOffset` shifts the times of other events', async () => {
  responses['/a/'] = calendar({id: 'trip', start: {date: '2027-03-10'}, end: {date: '2027-03-13'}})
  const times = async (hoursOffset?: number | string) => {
    const [trip] = await fetchEvents({googleCalendarID: 'a', hoursOffset})
    return [trip?.day, trip?.startTime, trip?.endTime]
  }
  await expect(times()).resolves.toEqual(['2027-03-10', '2027-03-10', '2027-03-13'])
  await expect(times(0)).resolves.toEqual(['2027-03-10', '2027-03-10', '2027-03-13'])
  await expect(times('-5')).resolves.toEqual(['2027-03-10', '2027-03-10', '2027-03-13'])
})

test('events don’t load if one of several calendars cannot be read', async () => {
  responses['/b/'] = '{"error": {"code": 404}}'
  await expect(fetchEvents({googleCalendarIDs: ['a', 'b']})).rejects.toThrow()
})

test('a calendar file returns times, and dates for all-day events', async () => {
  responses['/file'] = [
    'BEGIN:VCALENDAR',
    'BEGIN:VTIMEZONE',
    'TZID:Somewhere',
    'BEGIN:STANDARD',
    'DTSTART:19700101T000000',
    'TZOFFSETFROM:-0500',
    'TZOFFSETTO:-0500',
    'END:STANDARD',
    'END:VTIMEZONE',
    'BEGIN:VEVENT',
    'UID:zoned',
    'SUMMARY:Concert\\, outdoors',
    'LOCATION:Meadow',
    'DTSTART;TZID=Somewhere:20270310T190000',
    'DTEND;TZID=Somewhere:20270310T210000',
    'RRULE:FREQ=DAILY;COUNT=3',
    'END:VEVENT',
    'BEGIN:VEVENT',
    'UID:never begins',
    'END:VEVENT',
    'BEGIN:VEVENT',
    'UID:a date without VALUE=DATE',
    'DTSTART:20260401',
    'END:VEVENT',
    'BEGIN:VEVENT',
    'UID:whole',
    'SUMMARY:Picnic',
    'DTSTART;VALUE=DATE:20260501',
    'DTEND;VALUE=DATE:20260502',
    'END:VEVENT',
    'END:VCALENDAR',
  ].join('\r\n')
  const [day, picnic, concert, ...others] = await fetchEvents({iCalURL: 'https://x.example.org/file'})
  expect(day).toMatchObject({key: 'a date without VALUE=DATE', startTime: '2026-04-01', endTime: '2026-04-02'})
  expect(picnic).toMatchObject({
    key: 'whole',
    event: 'Picnic',
    day: '2026-05-01',
    endTime: '2026-05-02',
    location: '',
  })
  expect(concert).toMatchObject({
    key: 'zoned',
    event: 'Concert, outdoors',
    startTime: new Date('2027-03-11T00:00Z'),
    endTime: new Date('2027-03-11T02:00Z'),
    location: 'Meadow',
  })
  // The concert takes place on three days, but is listed only once.
  expect(others).toEqual([])
})

test.each([
  ['Asia/Kolkata', new Date('2027-03-14T03:30Z')],
  ['America/New_York', new Date('2027-03-14T13:00Z')],
  ['Somewhere', new Date(2027, 2, 14, 9)],
])('9:00 in the time zone %s, which the file names but doesn’t define, is %s', async (zone, startTime) => {
  responses['/file'] = [
    'BEGIN:VCALENDAR',
    'BEGIN:VEVENT',
    `DTSTART;TZID=${zone}:20270314T090000`,
    'DTEND;TZID=Europe/Paris:20270315T010000',
    'END:VEVENT',
    'END:VCALENDAR',
  ].join('\r\n')
  await expect(fetchEvents({iCalURL: 'https://x.example.org/file'})).resolves.toMatchObject([
    {startTime, endTime: new Date('2027-03-15T00:00Z')},
  ])
})

test('a spreadsheet returns its rows sorted by start', async () => {
  responses['/values/events'] = JSON.stringify({
    values: [
      ['title', 'start', 'end', 'description', 'location'],
      ['Fair', '2027-05-02 10:00', '2027-05-02 12:00', 'Bring cake', 'Hall'],
      ['No date yet'],
      ['Play', '2027-04-02 18:00', '8:00 PM'],
    ],
  })
  const events = await fetchEvents({googleSheetID: 's'})
  expect(events.map(({event}) => event)).toEqual(['No date yet', 'Play', 'Fair'])
  expect(events[1]).toMatchObject({key: '2', day: '2027-04-02T18:00:00', endTime: undefined, details: ''})
})
