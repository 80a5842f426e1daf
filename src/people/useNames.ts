import {useEffect, useRef, useState} from 'react'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'

/**
 * What these members are called, by their ids, as it comes: an empty record for who has no name or can't be found. Each is
 * asked for once, and the list may grow.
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
