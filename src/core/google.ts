import {build} from '#build/build'
import {reachable} from './localBackend'
import {asPathPart} from './pathPart'

export const google = {
  sheets: reachable(build.googleSheetsURL),
  calendars: reachable(build.googleCalendarURL),
  forms: reachable(build.googleFormsURL),
}

/** Ids of calendars are e-mail addresses, which most links hold in base 64. */
function calendarIn(part: string) {
  const id = decodeURIComponent(part)
  if (id.includes('@')) return id
  const plain = atob(id.replaceAll('-', '+').replaceAll('_', '/'))
  return plain.includes('@') ? plain : undefined
}

/** The id of a calendar or a spreadsheet, where somebody gives its link. */
export function googleIDIn(given: string) {
  const sheet = /\/spreadsheets\/(?:u\/\d+\/)?d\/(?!e\/)([\w-]+)/.exec(given)?.[1]
  const calendar = /\bcalendar\b.*?(?:[?&;](?:src|cid)=|\/ical\/|\/settings\/calendar\/)([\w%@.+=-]+)/.exec(given)?.[1]
  try {
    return sheet ?? (calendar && calendarIn(calendar)) ?? given
  } catch {
    return given
  }
}

/** People paste ids with blanks around them, or their links. */
export const idPart = (id: string) => asPathPart(googleIDIn(id).trim())

/** The page on which people see and edit a spreadsheet. */
export const sheetPage = (id: string) => `${reachable(build.googleSheetPageURL)}/${idPart(id)}`

/** One calendar as a month. */
export const calendarPage = (id: string) =>
  `${reachable(build.googleCalendarPageURL)}?showTitle=0&&showPrint=0&showCalendars=0&mode=month&bgcolor=%23FFFFFF&src=${idPart(id)}`
