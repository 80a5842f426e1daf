import {useEffect, useRef, useState} from 'react'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'

/**
 * The names of members by their ids. Members who have no name or can't be found get an empty record. `uids` may grow:
 * each id is read only once.
 */
export function useNames(uids: string[], known: Record<string, Member> = {}) {
  const [names, setNames] = useState(known)
  const asked = useRef(new Set(Object.keys(known)))
  useEffect(() => {
    const others = [...new Set(uids)].filter(uid => !asked.current.has(uid))
    if (others.length === 0) return
    for (const uid of others) asked.current.add(uid)
    Database.fetchUserNames(others)
      .catch(() => Object.fromEntries(others.map(uid => [uid, {}])))
      .then(found => setNames(all => ({...all, ...found})))
  }, [uids])
  return names
}
