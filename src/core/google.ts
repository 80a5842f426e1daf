import {build} from '#build/build'
import {encodePathSegment} from './encodePathSegment'
import {serviceURL} from './localBackend'

export const google = {
  sheets: serviceURL(build.googleSheetsURL),
  calendars: serviceURL(build.googleCalendarURL),
  forms: serviceURL(build.googleFormsURL),
}

/** Calendar ids are e-mail addresses. Most links contain them in Base64. */
function calendarIn(part: string) {
  const id = decodeURIComponent(part)
  if (id.includes('@')) return id
  const plain = atob(id.replaceAll('-', '+').replaceAll('_', '/'))
  return plain.includes('@') ? plain : undefined
}

/** Extracts the id from a link to a calendar or spreadsheet. Any other text is returned unchanged. */
export function googleIDIn(text: string) {
  const sheet = /\/spreadsheets\/(?:u\/\d+\/)?d\/(?!e\/)([\w-]+)/.exec(text)?.[1]
  const calendar = /\bcalendar\b.*?(?:[?&;](?:src|cid)=|\/ical\/|\/settings\/calendar\/)([\w%@.+=-]+)/.exec(text)?.[1]
  try {
    return sheet ?? (calendar && calendarIn(calendar)) ?? text
  } catch {
    return text
  }
}

/** The id as a URL path segment. Also accepts a link, and spaces around the id, since people paste both. */
export const googleIDSegment = (id: string) => encodePathSegment(googleIDIn(id).trim())

/** URL of the page where people view and edit a spreadsheet. */
export const sheetPage = (id: string) => `${serviceURL(build.googleSheetPageURL)}/${googleIDSegment(id)}`

/** URL of a page that shows one month of a calendar. */
export const calendarPage = (id: string) =>
  `${serviceURL(build.googleCalendarPageURL)}?showTitle=0&&showPrint=0&showCalendars=0&mode=month&bgcolor=%23FFFFFF&src=${googleIDSegment(id)}`
