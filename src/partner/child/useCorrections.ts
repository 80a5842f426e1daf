import {useState} from 'react'
import type {Child} from '#/core/partnerRecords'
import {Database} from '#/services/Database'
import {useSharedTexts} from '#/ui/useSharedTexts'
import {type Corrections, sharedTexts} from './corrections'

/** The unsaved changes to a child's record. Unchanged fields follow the record. */
export function useCorrections(child: Child | undefined, refetch: () => Promise<void>) {
  /** Null unless the user is editing. */
  const [typed, setTyped] = useState<Corrections | null>(null)
  /** The values of the changed fields before they were first edited. */
  const [seen, setSeen] = useState<Corrections>({})
  const {newer, store, forget} = useSharedTexts(sharedTexts)

  const begin = () => {
    setTyped({})
    setSeen({})
    void refetch()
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
  /** Ends editing, unless the user has typed something since the save started. */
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
