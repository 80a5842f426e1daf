import {build} from '#build/build'
import {google, idPart} from './google'
import {Refused} from './outcomes'
import {sleep} from './sleep'

/** Column header to cell. Empty cells at the end of a row are absent. */
export type SheetRow = Record<string, string>

/** When many people ask at once, the service refuses some of them for a moment. */
async function ask(address: string) {
  for (const pause of [0, 500, 1500]) {
    if (pause) await sleep(pause)
    const response = await fetch(address)
    if (response.status !== 429 && response.status < 500) return response
  }
  throw new Refused('The spreadsheet behind this is busy. Please try again in a minute.')
}

/** All lines of one tab, its header first; undefined where the service refuses to show them. */
async function readTab(spreadsheetID: string, tab: string) {
  const range = `${idPart(spreadsheetID)}/values/${encodeURIComponent(tab)}`
  const response = await ask(`${google.sheets}/${range}?key=${build.googleAPIKey}`)
  const {values = [], error} = (await response.json()) as {values?: string[][]; error?: object}
  // People leave empty lines between their entries.
  return error ? undefined : values.filter((row, n) => n === 0 || row.some(cell => String(cell).trim()))
}

/** The rows of a list that people are looked up in: one that can't be read isn't taken for an empty one. */
export async function readList(spreadsheetID: string, tab: string) {
  const lines = await readTab(spreadsheetID, tab)
  if (!lines) throw new Refused("The list can't be read.")
  return lines.slice(1)
}

/** The rows below the header of one tab. What the service refuses to show counts as empty. */
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords?: true): Promise<SheetRow[]>
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords: false): Promise<string[][]>
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords = true) {
  const [header = [], ...rows] = (await readTab(spreadsheetID, tab)) ?? []
  if (!asRecords) return rows
  return rows.map(row => Object.fromEntries(header.slice(0, row.length).map((column, n) => [column, row[n]])))
}
