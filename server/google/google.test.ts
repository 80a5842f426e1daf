/*
 * Checks over HTTP that the local backend answers like Google Sheets, Calendar and Forms, with one
 * server for all tests. The expected calendar results are slices of a first, unfiltered reply, so
 * no dates are written down here.
 */
import assert from 'node:assert/strict'
import {after, before, test} from 'node:test'
import {platform} from '../../builds/settings.ts'
import {openServer} from '../testClient.ts'

let server: Awaited<ReturnType<typeof openServer>>
before(async () => {
  server = await openServer()
})
after(() => server.close())

// The local backend answers for Google's hosts, too. Their names are the first part of the path.
const request = (url: string) => fetch(`${server.origin}/${url.replace('https://', '')}`)

test('a spreadsheet returns the rows of one tab, or an error if there is no such tab', async () => {
  const read = async (id: string, tab: string) =>
    (await request(`${platform.googleSheetsURL}/${id}/values/${encodeURIComponent(tab)}?key=any`)).json()
  const {values} = await read(platform.resortSpreadsheetID, 'All Signs')
  assert.deepEqual(values[0].slice(0, 3), ['ID', 'LocationID', 'RouteID'])
  assert.equal((await read(platform.resortSpreadsheetID, 'No Tab')).error.code, 404)
  // Every JavaScript object has a `constructor`, but there is no such spreadsheet.
  assert.equal((await read('constructor', 'name')).error.code, 404)
})

test('a calendar returns the events between two times, sorted', async () => {
  const read = async (id: string, query: object) =>
    (await request(`${platform.googleCalendarURL}/${id}/events?${new URLSearchParams({...query})}`)).json()
  const all = (await read('school@example.org', {})).items
  // Events that last whole days have no `dateTime`, only a `date`.
  const times = all.map(({start}: {start: {date: string; dateTime: string}}) =>
    Date.parse(start.dateTime ?? start.date),
  )
  assert.deepEqual(
    times,
    times.toSorted((a: number, b: number) => a - b),
  )
  const [, second, third] = times
  // An event counts if it ends after `timeMin` and starts before `timeMax`, both exclusive. The
  // extra millisecond lets the third event in. The first stays out only if it has ended by a
  // millisecond before the second starts, so the seeded events must allow for that.
  const between = {timeMin: new Date(second - 1).toISOString(), timeMax: new Date(third + 1).toISOString()}
  assert.deepEqual((await read('school@example.org', between)).items, all.slice(1, 3))
  assert.deepEqual((await read('school@example.org', {maxResults: 2})).items, all.slice(0, 2))
  assert.equal((await read('nobody@example.org', {})).error.code, 404)
})

test('answers to a form are stored in the outbox', async () => {
  // `entry.8` comes twice, as the marker for "Other" and as the typed text, but must give one
  // answer. `submit` is no entry and gives none.
  await request(
    `${platform.googleFormsURL}/some-form/formResponse?&entry.7=Nora%20%26%20Dan&entry.8=__other_option__&entry.8.other_option_response=Tea&submit=SUBMIT`,
  )
  // `at` is split off because its value can't be known in advance.
  const [{at, ...sent}] = await (await request('local/outbox')).json()
  const answers = [
    {field: '7', answer: 'Nora & Dan'},
    {field: '8', answer: 'Tea'},
  ]
  assert.deepEqual(sent, {kind: 'form', to: 'some-form', answers})
  // The `accept` header asks for the page instead of JSON, where the ampersand must be escaped.
  const page = await fetch(`${server.origin}/local/outbox`, {headers: {accept: 'text/html'}})
  assert.match(await page.text(), /7: Nora &amp; Dan\n8: Tea/)
})
