import {build} from '#build/build'
import {localBackend} from './localBackend'
import {asPathPart} from './pathPart'

/** Google answers itself, or the local backend in its place as long as a build names no hosted project. */
const at = (address: string) =>
  localBackend ? `${localBackend.origin}/${address.replace(/^https:\/\//, '')}` : address

export const google = {
  sheets: at(build.googleSheetsURL),
  calendars: at(build.googleCalendarURL),
  forms: at(build.googleFormsURL),
}

/** The page on which people see and edit a spreadsheet. */
export const sheetPage = (id: string) => `${at(build.googleSheetPageURL)}/${asPathPart(id)}`

/** One calendar as a month. */
export const calendarPage = (id: string) =>
  `${at(build.googleCalendarPageURL)}?showTitle=0&&showPrint=0&showCalendars=0&mode=month&bgcolor=%23FFFFFF&src=${asPathPart(id)}`
