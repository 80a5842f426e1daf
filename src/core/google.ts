import {build} from '#build/build'
import {reachable} from './localBackend'
import {asPathPart} from './pathPart'

export const google = {
  sheets: reachable(build.googleSheetsURL),
  calendars: reachable(build.googleCalendarURL),
  forms: reachable(build.googleFormsURL),
}

/** People paste ids with blanks around them. */
export const idPart = (id: string) => asPathPart(id.trim())

/** The page on which people see and edit a spreadsheet. */
export const sheetPage = (id: string) => `${reachable(build.googleSheetPageURL)}/${idPart(id)}`

/** One calendar as a month. */
export const calendarPage = (id: string) =>
  `${reachable(build.googleCalendarPageURL)}?showTitle=0&&showPrint=0&showCalendars=0&mode=month&bgcolor=%23FFFFFF&src=${idPart(id)}`
