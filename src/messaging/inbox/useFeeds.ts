import {useEffect, useState} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {feedItems, type InboxItem} from './inboxItems'

const patience = 6000
const none: InboxItem[] = []

/**
 * A row for each feed that the member follows. Rows that come late push the others from under the finger, so the inbox
 * waits for them, but not for ever.
 */
export function useFeeds() {
  const reading = useRead(
    async () => feedItems((await Database.fetchAllActivityFeeds({sorted: true})).activityFeeds),
    [],
  )
  const [isLate, setIsLate] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsLate(true), patience)
    return () => clearTimeout(timer)
  }, [])
  return {items: reading.value ?? none, wait: {isLoading: reading.isLoading && !isLate, again: reading.again}}
}
