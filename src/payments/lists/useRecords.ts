import {useState} from 'react'
import {sleep} from '#/core/sleep'
import {useRead} from '#/ui/reading'
import {rejectUnlessPaymentsAdmin} from '../rejectUnlessPaymentsAdmin'
import type {RecordKind} from './kinds'

type LoadOptions = {
  /** False loads only the first page. */
  isComplete: boolean
  /** Delay before loading, in ms. */
  delay?: number
}

/** Loads a list of records. `load` also clears the search, `refetch` keeps it. */
export function useRecords<Entry>(kind: RecordKind<Entry>, pageSize: number) {
  const [load, setLoad] = useState<LoadOptions>({isComplete: false})
  const [query, setQuery] = useState('')
  const result = useRead(async () => {
    const {isComplete, delay} = load
    if (delay) await sleep(delay)
    try {
      return {entries: await rejectUnlessPaymentsAdmin(kind.read(isComplete ? null : pageSize)), isComplete}
    } catch (error) {
      console.log(`Error fetching ${kind.name}:`, error)
      throw error
    }
  }, [load, kind, pageSize])

  // The old entries stay if a load fails.
  const [lastLoad, setLastLoad] = useState(result.value)
  if (result.value && result.value !== lastLoad) setLastLoad(result.value)
  const {isLoading, failure, refetch} = result

  return {
    isLoading,
    /** Whether the same part of the list is loaded again, so that its height will hardly change. */
    isReload: load.isComplete === lastLoad?.isComplete,
    failure,
    refetch,
    entries: lastLoad?.entries ?? [],
    isComplete: lastLoad?.isComplete ?? false,
    pageSize,
    query,
    setQuery,
    load(next: LoadOptions) {
      setQuery('')
      setLoad(next)
    },
  }
}

export type Records<Entry> = ReturnType<typeof useRecords<Entry>>
