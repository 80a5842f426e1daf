import {useState} from 'react'
import type {Child} from '#/core/partnerRecords'
import {Database} from '#/services/Database'
import {useSharedTexts} from '#/ui/useSharedTexts'
import {type Corrections, sharedTexts} from './corrections'

/** The changes that somebody is making to a child's record. Untouched fields follow the record. */
export function useCorrections(child: Child | undefined, readAnew: () => Promise<void>) {
  /** Null while nothing is being corrected. */
  const [typed, setTyped] = useState<Corrections | null>(null)
  /** What stood in the changed fields when they were first touched. */
  const [seen, setSeen] = useState<Corrections>({})
  const {newer, store, forget} = useSharedTexts(sharedTexts)

  const begin = () => {
    setTyped({})
    setSeen({})
    void readAnew()
  }
  const change = (to: Corrections) => {
    const before = Object.keys(to).map(field => [field, child?.[field as keyof Corrections]])
    setSeen(known => ({...Object.fromEntries(before), ...known}))
    setTyped(latest => ({...latest, ...to}))
  }
  const cancel = () => {
    setTyped(null)
    forget()
  }
  /** Ends the correcting, unless something was typed since the save began. */
  const end = () => setTyped(latest => (latest === typed ? null : latest))

  const storeCorrections = (childID: number, sent: Corrections) =>
    store({
      typed: sent,
      seen,
      read: async () => (await Database.wfFetchChildDetails(childID)).data,
      write: stored => Database.wfUpdateChildDetails(childID, sent, stored),
    })
  return {typed, newer, begin, change, cancel, end, store: storeCorrections}
}
