import dayjs from 'dayjs'
import {standardDate} from '#/core/dates'
import {readList} from '#/core/googleSheets'
import {build} from '#build/build'
import {ofMember} from './paths'
import {read} from './records'

// The campus's lists of people, in Google Sheets. They contain digests of the ids instead of the ids themselves. If a
// list can't be read, `show` isn't called.

export async function getCOVID19ApprovedIDsEncrypted(show: (digests: string[]) => void = () => {}) {
  try {
    const rows = await readList(build.covid19ApprovedSheetID, 'IDs')
    show(rows.map(([digest = '']) => digest))
  } catch (error) {
    console.warn('The approved ids did not load.', error)
  }
}

/** The digests, each with the day on which it expires. */
export async function getCOVID19VaccinatedIDsEncrypted(show: (expiries: Record<string, Date>) => void = () => {}) {
  try {
    const rows = await readList(build.covid19VaccinationsSheetID, 'IDs')
    show(Object.fromEntries(rows.map(([digest = '', expiry = '']) => [digest, dayjs(standardDate(expiry)).toDate()])))
  } catch (error) {
    console.warn('The vaccinated ids did not load.', error)
  }
}

/** Calls back once, despite the name. */
export const listenUserBuildingSettings = async (show: (settings: unknown[]) => void) =>
  show((await read<unknown[]>(ofMember('buildingSettings'))) ?? [])
