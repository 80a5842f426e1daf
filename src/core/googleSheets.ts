import {build} from '#build/build'
import {google, googleIDSegment} from './google'
import {RefusedError} from './outcomes'
import {sleep} from './sleep'

/** Cells by column header. Empty cells at the end of a row are missing. */
export type SheetRow = Record<string, string>

/** Retries failed requests: when many people open a sheet at once, the service refuses some of them for a moment. */
async function fetchWithRetry(url: string) {
  for (const delay of [0, 500, 1500]) {
    if (delay) await sleep(delay)
    const response = await fetch(url)
    if (response.status !== 429 && response.status < 500) return response
  }
  throw new RefusedError('The spreadsheet behind this is busy. Please try again in a minute.')
}

/** All rows of one tab, including the header. Undefined if the service refuses access. */
async function readTab(spreadsheetID: string, tab: string) {
  const range = `${googleIDSegment(spreadsheetID)}/values/${encodeURIComponent(tab)}`
  const response = await fetchWithRetry(`${google.sheets}/${range}?key=${build.googleAPIKey}`)
  const {values = [], error} = (await response.json()) as {values?: string[][]; error?: object}
  // People leave empty rows between their entries.
  return error ? undefined : values.filter((row, n) => n === 0 || row.some(cell => String(cell).trim()))
}

/**
 * The rows of a list in which people are looked up. Throws if it can't be read: an empty list would mean "not found".
 */
export async function readList(spreadsheetID: string, tab: string) {
  const rows = await readTab(spreadsheetID, tab)
  if (!rows) throw new RefusedError("The list can't be read.")
  return rows.slice(1)
}

/** The rows of one tab, without the header. Empty if the service refuses access. */
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords?: true): Promise<SheetRow[]>
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords: false): Promise<string[][]>
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords = true) {
  const [header = [], ...rows] = (await readTab(spreadsheetID, tab)) ?? []
  if (!asRecords) return rows
  return rows.map(row => Object.fromEntries(header.slice(0, row.length).map((column, n) => [column, row[n]])))
}
