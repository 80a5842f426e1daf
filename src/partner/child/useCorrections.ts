import {useState} from 'react'
import type {Child} from '#/core/partnerRecords'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {useSharedTexts} from '#/ui/useSharedTexts'
import {type Corrections, sharedTextLabels} from './corrections'

/** The unsaved changes to a child's record. Unchanged fields follow the record. */
export function useCorrections(child: Child | undefined, refetch: () => Promise<void>) {
  /** Null unless the user is editing. */
  const [corrections, setCorrections] = useState<Corrections | null>(null)
  /** The values of the changed fields before they were first edited. */
  const [originalValues, setOriginalValues] = useState<Corrections>({})
  /** `newerTexts` are the versions that somebody else has saved while the user was editing the same texts. */
  const {newer: newerTexts, store, forget} = useSharedTexts(sharedTextLabels)

  const begin = () => {
    setCorrections({})
    setOriginalValues({})
    void refetch()
  }
  const change = (newCorrections: Corrections) => {
    const replacedValues = Object.keys(newCorrections).map(field => [field, child?.[field as keyof Corrections]])
    setOriginalValues(previous => ({...Object.fromEntries(replacedValues), ...previous}))
    setCorrections(current => ({...current, ...newCorrections}))
  }
  const cancel = () => {
    setCorrections(null)
    forget()
  }
  /** Ends editing, unless the user has typed something since the save started. */
  const end = () => setCorrections(current => (current === corrections ? null : current))

  const storeCorrections = (childID: number, toSend: Corrections) => {
    // The admin may open another app between the steps.
    const appID = School.getDatabaseAppID()
    return store({
      entered: toSend,
      previous: originalValues,
      read: async () => (await Database.wfFetchChildDetails(childID, appID)).data,
      write: stored => Database.wfUpdateChildDetails(childID, toSend, stored, appID),
    })
  }
  return {corrections, newerTexts, begin, change, cancel, end, store: storeCorrections}
}
