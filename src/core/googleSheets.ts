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

/** The rows below the header of one tab. What the service refuses to show counts as empty. */
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords?: true): Promise<SheetRow[]>
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords: false): Promise<string[][]>
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords = true) {
  const range = `${idPart(spreadsheetID)}/values/${encodeURIComponent(tab)}`
  const response = await ask(`${google.sheets}/${range}?key=${build.googleAPIKey}`)
  const {values = []} = (await response.json()) as {values?: string[][]}
  const [header = [], ...all] = values
  // People leave empty lines between their entries.
  const rows = all.filter(row => row.some(cell => String(cell).trim()))
  if (!asRecords) return rows
  return rows.map(row => Object.fromEntries(header.slice(0, row.length).map((column, n) => [column, row[n]])))
}
