import {onValue, ref} from 'firebase/database'
import {database} from './backend'

/** What the time is for everybody: a phone's own clock may be minutes off. */
export function serverTime() {
  let offset = 0
  // Since its first connection the client knows it, and tells it before this returns.
  onValue(
    ref(database, '.info/serverTimeOffset'),
    node => {
      offset = node.val()
    },
    {onlyOnce: true},
  )
  return new Date(Date.now() + offset)
}
