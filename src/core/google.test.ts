import {dynamicForm} from './dynamicForms'
import {googleIDIn, googleIDSegment} from './google'
import {dynamicFormSubmissionURL, sendForm, submissionURL, submitStaticGoogleForm} from './googleForms'
import {fetchGoogleSheetData} from './googleSheets'

const reply = (body: unknown) => jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(JSON.stringify(body)))

afterEach(() => jest.restoreAllMocks())

const query = (address: unknown) => String(address).split('/formResponse')[1]

test('answers go to the fields at the same position, with special characters encoded', () => {
  const fetch = reply({})
  void sendForm('form', [11, '12', 13], ['a&b=c#d\n', undefined, 'Tea'], [13])
  expect(fetch).toHaveBeenCalledTimes(1)
  const address = fetch.mock.calls[0]?.[0]
  expect(String(address)).toMatch(/\/forms\/d\/e\/form\/formResponse\?&entry\.11=/)
  expect(query(address)).toBe(
    '?&entry.11=a%26b%3Dc%23d%0A&entry.12=&entry.13=__other_option__&entry.13.other_option_response=Tea&submit=SUBMIT',
  )
})

test('a form that never responds counts as failed', async () => {
  jest.useFakeTimers()
  const neverRespond: typeof fetch = (_, init) =>
    new Promise((_resolve, reject) => init?.signal?.addEventListener('abort', () => reject(new Error('aborted'))))
  jest.spyOn(globalThis, 'fetch').mockImplementation(neverRespond)
  const failure = expect(sendForm('form', [], [])).rejects.toThrow('aborted')
  await jest.advanceTimersByTimeAsync(60_000)
  await failure
  jest.useRealTimers()
})

test("a form id can't change the URL's path", () => {
  expect(submissionURL('x/../y?z', [], [])).toMatch(/\/e\/x%2F..%2Fy%3Fz\/formResponse\?$/)
})

test("a form in the build's settings is sent only with an answer for each of its fields", () => {
  const fetch = reply({})
  expect(submitStaticGoogleForm('unknown', [])).toBe('ERROR: Google Form not found')
  expect(submitStaticGoogleForm('room check-in', ['a', 'b'])).toBe(
    'ERROR: Google Form field arrays must be the same length',
  )
  expect(fetch).not.toHaveBeenCalled()
})

test('a question with an "Other" option submits every answer as "Other", even a listed option', () => {
  const questions = [
    {text: 'Hint'},
    {text: 'Drink', fieldID: 1, options: ['Tea'], allowOther: true},
    {text: 'Size', fieldID: 2},
  ]
  expect(query(dynamicFormSubmissionURL({id: 'f', questions}, ['Tea', 'L']))).toBe(
    '?&entry.1=__other_option__&entry.1.other_option_response=Tea&entry.2=L',
  )
})

test('built-in forms have a field for every question, and a build needs a key for the notification form', () => {
  for (const name of ['COVIDTestAppointment', 'StudentAccessOfficeSignIn', 'WeekendOffCampus', 'BrevantForum']) {
    expect(dynamicForm(name)?.questions.every(({fieldID}) => fieldID)).toBe(true)
  }
  expect(dynamicForm('AdminPushNotification')).toBeUndefined()
})

test('rows of a sheet are returned as records or as arrays, without empty ones', async () => {
  const values = [['Name', 'Room', 'Name'], ['Ann'], ['Bo', '2', 'Bob', 'beyond']]
  const fetch = reply({values})
  expect(await fetchGoogleSheetData('sheet', 'All Locations/1?')).toEqual([{Name: 'Ann'}, {Name: 'Bob', Room: '2'}])
  expect(String(fetch.mock.calls[0]?.[0])).toMatch(/\/sheet\/values\/All%20Locations%2F1%3F\?key=/)
  reply({values: [...values, [], ['', ' ']]})
  expect(await fetchGoogleSheetData('sheet', 'tab', false)).toEqual(values.slice(1))
})

test("requests for a busy sheet are retried, and a failure doesn't count as an empty sheet", async () => {
  jest.useFakeTimers()
  const busy = () => new Response('{}', {status: 429})
  const fetch = jest.spyOn(globalThis, 'fetch')
  const responses = [busy(), new Response(JSON.stringify({values: [['Name'], ['Ann']]})), busy(), busy(), busy()]
  for (const response of responses) fetch.mockResolvedValueOnce(response)
  const read = async () => {
    const rows = fetchGoogleSheetData('sheet', 'tab').catch((error: Error) => error.name)
    await jest.advanceTimersByTimeAsync(5000)
    return rows
  }
  expect(await read()).toEqual([{Name: 'Ann'}])
  expect(await read()).toBe('RefusedError')
  jest.useRealTimers()
})

test.each([{values: [['Name']]}, {values: []}, {error: {code: 403}}])(
  'a sheet is empty if the response is %j',
  async body => {
    reply(body)
    expect(await fetchGoogleSheetData('sheet', 'tab')).toEqual([])
  },
)

const calendar = 'c_1a2b@group.calendar.google.com'
const encodedCalendar = btoa(calendar).replaceAll('=', '')

test.each([
  ['https://docs.google.com/spreadsheets/d/1aB-c_D/edit?gid=0#gid=0', '1aB-c_D'],
  ['https://docs.google.com/spreadsheets/u/1/d/1aB-c_D/htmlview', '1aB-c_D'],
  [`https://calendar.google.com/calendar/embed?src=${encodeURIComponent(calendar)}&ctz=Europe%2FParis`, calendar],
  [
    `<iframe src="https://calendar.google.com/calendar/embed?height=600&amp;src=${encodedCalendar}&amp;color=red">`,
    calendar,
  ],
  [`https://calendar.google.com/calendar/u/0?cid=${encodedCalendar}`, calendar],
  [`https://calendar.google.com/calendar/u/0/r/settings/calendar/${encodedCalendar}?pli=1`, calendar],
  [`https://calendar.google.com/calendar/ical/${encodeURIComponent(calendar)}/public/basic.ics`, calendar],
  // Ids, and links without one, are returned unchanged.
  [calendar, calendar],
  ['school@example.org', 'school@example.org'],
  ['1aB-c_D', '1aB-c_D'],
  ...[
    'https://docs.google.com/spreadsheets/d/e/2PACX-1v/pubhtml',
    'https://calendar.google.com/calendar/u/0?cid=%',
  ].map(link => [link, link]),
])('the id in %s is %s', (input = '', id) => {
  expect(googleIDIn(input)).toBe(id)
  expect(googleIDSegment(` ${input} `)).toBe(googleIDSegment(id ?? ''))
})
