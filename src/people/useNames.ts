import {useEffect, useRef, useState} from 'react'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'

/**
 * The names of members by their IDs. Members who can't be found or loaded get an empty record. `uids` may grow: each ID
 * is read only once.
 */
export function useNames(uids: string[], initialNames: Record<string, Member> = {}) {
  const [names, setNames] = useState(initialNames)
  const requestedIDs = useRef(new Set(Object.keys(initialNames)))
  useEffect(() => {
    const newIDs = [...new Set(uids)].filter(uid => !requestedIDs.current.has(uid))
    if (newIDs.length === 0) return
    for (const uid of newIDs) requestedIDs.current.add(uid)
    Database.fetchUserNames(newIDs)
      .catch(() => Object.fromEntries(newIDs.map(uid => [uid, {}])))
      .then(found => setNames(previous => ({...previous, ...found})))
  }, [uids])
  return names
}
