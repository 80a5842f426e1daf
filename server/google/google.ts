import type {ServerContext} from '../api/contract.ts'
import type {Faults} from '../faults.ts'
import {html} from '../html.ts'
import {decode, HTTPError, json, type Reply, type Request} from '../http.ts'
import {page} from '../page.ts'
import {endOf, eventsOf, startOf} from './calendars.ts'
import {tabsOf} from './sheets.ts'

type Handler = (request: Request) => Reply | Promise<Reply>

/** The parts of a path that match the groups of a pattern. */
const partsOf = (path: string, pattern: RegExp) => pattern.exec(path)?.slice(1).map(decode) ?? []

/** Google's response if something doesn't exist. */
const notFound = () => json({error: {code: 404, message: 'Requested entity was not found.', status: 'NOT_FOUND'}}, 404)

function readSheet({path}: Request): Reply {
  const [id = '', tab = ''] = partsOf(path, /spreadsheets\/([^/]+)\/values\/([^/]+)$/)
  const values = tabsOf(id).find(([name]) => name === tab)?.[1]
  return values ? json({range: tab, majorDimension: 'ROWS', values}) : notFound()
}

function readCalendar({path, query, origin}: Request): Reply {
  const [id = ''] = partsOf(path, /calendars\/([^/]+)\/events$/)
  const [from, to] = [query.get('timeMin') ?? 0, query.get('timeMax') ?? '9999']
  const items = eventsOf(id)
    ?.filter(event => new Date(endOf(event)) > new Date(from) && new Date(startOf(event)) < new Date(to))
    .slice(0, Number(query.get('maxResults') ?? 250))
    .map(event => ({kind: 'calendar#event', ...event, htmlLink: `${origin}/calendar.google.com/?src=${id}`}))
  return items ? json({kind: 'calendar#events', items}) : notFound()
}

/** Stores the answers in the outbox. */
const receiveForm =
  (send: ServerContext['send']) =>
  ({path, query}: Request): Reply => {
    const [id = ''] = partsOf(path, /e\/([^/]+)\/formResponse$/)
    // If the user chose "Other" and typed an answer, it comes as two parameters: "entry.1=__other_option__", which is
    // left out here, and "entry.1.other_option_response=" with the text.
    const answers = [...query].flatMap(([name, answer]) => {
      const field = /^entry\.(\w+)/.exec(name)?.[1]
      return field && answer !== '__other_option__' ? [{field, answer}] : []
    })
    if (!id) throw new HTTPError(404, 'Nothing is here.')
    send({kind: 'form', to: id, answers})
    return page('Thank you', html`<p>Your response has been recorded.</p>`)
  }

/** A page with a table, for people who open a spreadsheet or calendar in the browser. */
const tablePage = (title: string, rows: string[][]) => {
  const line = (cells: string[]) => html`<tr>${cells.map(cell => html`<td>${cell}</td>`)}</tr>`
  return page(title, html`<table>${rows.map(line)}</table>`, 200, {isEmbeddable: true})
}

function showSheet({path}: Request): Reply {
  const [id = ''] = partsOf(path, /\/d\/([^/]+)/)
  return tablePage(
    'Spreadsheet',
    tabsOf(id).flatMap(([name, rows]) => [[`[${name}]`], ...rows]),
  )
}

function showCalendar({query}: Request): Reply {
  const events = eventsOf(query.get('src') ?? '') ?? []
  return tablePage(
    'Calendar',
    events.map(event => [startOf(event).slice(0, 10), event.summary]),
  )
}

/** Fakes Google Sheets, Calendar and Forms. Tests can make a service fail by its name, such as "google-sheets". */
export function google(send: ServerContext['send'], faults: Faults): [prefix: string, handler: Handler][] {
  const service =
    (name: string, handler: Handler): Handler =>
    async request =>
      faults.intercept(name, () => handler(request))
  return [
    ['/sheets.googleapis.com/', service('google-sheets', readSheet)],
    ['/www.googleapis.com/calendar/', service('google-calendars', readCalendar)],
    ['/docs.google.com/forms/', service('google-forms', receiveForm(send))],
    ['/docs.google.com/spreadsheets/', showSheet],
    ['/calendar.google.com/', showCalendar],
  ]
}
