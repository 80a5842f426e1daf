import {build} from '#build/build'
import {google} from './google'
import {asPathPart} from './pathPart'

/** Column header to cell. Empty cells at the end of a row are absent. */
export type SheetRow = Record<string, string>

/** The rows below the header of one tab. What the service refuses to show counts as empty. */
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords?: true): Promise<SheetRow[]>
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords: false): Promise<string[][]>
export async function fetchGoogleSheetData(spreadsheetID: string, tab: string, asRecords = true) {
  const range = `${asPathPart(spreadsheetID)}/values/${encodeURIComponent(tab)}`
  const response = await fetch(`${google.sheets}/${range}?key=${build.googleAPIKey}`)
  const {values = []} = (await response.json()) as {values?: string[][]}
  const [header = [], ...rows] = values
  if (!asRecords) return rows
  return rows.map(row => Object.fromEntries(header.slice(0, row.length).map((column, n) => [column, row[n]])))
}
