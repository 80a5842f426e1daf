import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import type {Corrections} from './corrections'

/** A child's record, with what was corrected since it was read. */
export function useChild(childID?: number) {
  const reading = useRead(
    async () => (childID ? (await Database.wfFetchChildDetails(childID)).data : undefined),
    [childID],
  )
  const child = reading.value
  const correct = (corrections: Corrections) => {
    if (child) reading.show({...child, ...corrections})
  }
  return {reading, child, correct}
}
