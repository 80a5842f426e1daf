import {onValue, ref} from 'firebase/database'
import {database} from './backend'

/** The current time of the server: a phone's clock may be minutes off. */
export function serverTime() {
  let offset = 0
  // The database client measures the offset when it connects. From then on, it calls back before `onValue` returns.
  onValue(
    ref(database, '.info/serverTimeOffset'),
    node => {
      offset = node.val()
    },
    {onlyOnce: true},
  )
  return new Date(Date.now() + offset)
}
