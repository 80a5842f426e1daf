import {useRef, useState} from 'react'
import {Util} from '#/services/Util'
import {build} from '#build/build'
import {byID, type Resort} from './resorts'
import type {Sign} from './scan'

async function readTab<Row extends {ID?: string}>(tab: string) {
  const rows = (await Util.fetchGoogleSheetData(build.resortSpreadsheetID, tab)) as Row[]
  // An empty sheet counts as a failure. Otherwise pending check-ins would be dropped, since their resorts would seem
  // unknown.
  if (!rows.length) throw new Error(`${tab} can't be read.`)
  return byID(rows)
}

export const readResorts = () => readTab<Resort>('All Locations')

/** The signs at both ends of the uphill ski routes, by id. `readSigns` loads them, at most once every three seconds. */
export function useSigns() {
  const [signs, setSigns] = useState<Record<string, Sign>>({})
  const isReading = useRef(false)
  const readSigns = async () => {
    if (isReading.current) return
    isReading.current = true
    await readTab<Sign>('All Signs').then(setSigns, () => {})
    setTimeout(() => {
      isReading.current = false
    }, 3000)
  }
  return {signs, readSigns}
}
