import {useEffect, useRef} from 'react'
import type {InboxEntry} from '#/core/records'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {useTimedOut} from '#/ui/useTimedOut'
import {feedItems, type InboxItem} from './inboxItems'

/** How long the inbox waits for the feeds, in milliseconds. */
const timeout = 6000
const noItems: InboxItem[] = []

/** Inbox rows for the feeds that the member follows. */
export function useFeeds(entries?: InboxEntry[]) {
  const {value, isLoading, refetchSilently} = useRead(
    async () => feedItems((await Database.fetchAllActivityFeeds({sorted: true})).activityFeeds),
    [],
  )
  // The member may have written a post or left a feed on a screen that the inbox has opened.
  useOnRefocus(refetchSilently)

  // Feeds aren't live data, but the inbox entries are. The server adds an entry with a `portalID` for each new post. So
  // the feeds are reloaded when the newest of these entries changes.
  const newestKey = entries && (entries.find(({portalID}) => portalID)?.key ?? '')
  const previousKey = useRef<string>(undefined)
  useEffect(() => {
    if (previousKey.current !== undefined) void refetchSilently()
    previousKey.current = newestKey
  }, [newestKey, refetchSilently])

  // Counts from the opening of the inbox, not from each reload.
  const isLate = useTimedOut(true, timeout)
  return {items: value ?? noItems, isAwaited: isLoading && !isLate}
}
