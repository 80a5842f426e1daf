import {useState} from 'react'
import type {Child} from '#/core/partnerRecords'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import type {Corrections} from './corrections'

/** A child's record, with what was corrected since it was read. */
export function useChild(childID?: number) {
  const reading = useRead(
    async () => (childID ? (await Database.wfFetchChildDetails(childID)).data : undefined),
    [childID],
  )
  const [corrected, setCorrected] = useState<{from?: Child; child: Child}>()
  const child = corrected && corrected.from === reading.value ? corrected.child : reading.value
  const correct = (corrections: Corrections) => {
    if (child) setCorrected({from: reading.value, child: {...child, ...corrections}})
  }
  return {reading, child, correct}
}
