import {useState} from 'react'
import {sleep} from '#/core/sleep'
import {useRead} from '#/ui/reading'
import {forPaymentsAdmin} from '../forPaymentsAdmin'
import type {Kind} from './kinds'

type Load = {
  /** False loads only the first page. */
  isWhole: boolean
  /** Delay before loading, in ms. */
  delay?: number
}

/** Loads a list of records. Each load clears the search. */
export function useRecords<Entry>(kind: Kind<Entry>, pageSize: number) {
  const [load, setLoad] = useState<Load>({isWhole: false})
  const [query, setQuery] = useState('')
  const reading = useRead(async () => {
    const {isWhole, delay} = load
    if (delay) await sleep(delay)
    try {
      return {entries: await forPaymentsAdmin(kind.read(isWhole ? null : pageSize)), isWhole}
    } catch (error) {
      console.log(`Error fetching ${kind.name}:`, error)
      throw error
    }
  }, [load, kind, pageSize])

  // The old entries stay if a load fails.
  const [latest, setLatest] = useState(reading.value)
  if (reading.value && reading.value !== latest) setLatest(reading.value)
  const {isLoading, failure, refetch} = reading

  return {
    isLoading,
    /** This load repeats the last one, so the list will hardly change its height. */
    isRepeated: load.isWhole === latest?.isWhole,
    failure,
    refetch,
    entries: latest?.entries ?? [],
    isWhole: latest?.isWhole ?? false,
    pageSize,
    query,
    setQuery,
    load(next: Load) {
      setQuery('')
      setLoad(next)
    },
  }
}

export type Records<Entry> = ReturnType<typeof useRecords<Entry>>
