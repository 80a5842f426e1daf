import dayjs from 'dayjs'
import {toISOFormat} from '#/core/dates'
import {readList} from '#/core/googleSheets'
import {build} from '#build/build'
import {ofMember} from './paths'
import {read} from './records'

// The campus has two lists of people in Google Sheets. They contain digests of the people's campus ids, not the ids
// themselves. If a list can't be read, `show` isn't called.

/** Digests for the people whose COVID-19 test results the campus has approved. */
export async function getCOVID19ApprovedIDsEncrypted(show: (digests: string[]) => void = () => {}) {
  try {
    const rows = await readList(build.covid19ApprovedSheetID, 'IDs')
    show(rows.map(([digest = '']) => digest))
  } catch (error) {
    console.warn('The approved ids did not load.', error)
  }
}

/** Digests for the vaccinated people, each with the day on which the person's pass expires. */
export async function getCOVID19VaccinatedIDsEncrypted(show: (expiries: Record<string, Date>) => void = () => {}) {
  try {
    const rows = await readList(build.covid19VaccinationsSheetID, 'IDs')
    show(Object.fromEntries(rows.map(([digest = '', expiry = '']) => [digest, dayjs(toISOFormat(expiry)).toDate()])))
  } catch (error) {
    console.warn('The vaccinated ids did not load.', error)
  }
}

/** Reads the signed-in member's `buildingSettings`. Despite the name, it doesn't report later changes. */
export const listenUserBuildingSettings = async (show: (settings: unknown[]) => void) =>
  show((await read<unknown[]>(ofMember('buildingSettings'))) ?? [])
