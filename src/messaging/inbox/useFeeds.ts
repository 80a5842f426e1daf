import {useEffect, useRef} from 'react'
import type {InboxEntry} from '#/core/records'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useLate} from '#/ui/useLate'
import {useReturn} from '#/ui/useReturn'
import {feedItems, type InboxItem} from './inboxItems'

const patience = 6000
const none: InboxItem[] = []

/** A row for each feed that the member follows. */
export function useFeeds(entries?: InboxEntry[]) {
  const {value, isLoading, refresh} = useRead(
    async () => feedItems((await Database.fetchAllActivityFeeds({sorted: true})).activityFeeds),
    [],
  )
  // Posts are written, and feeds left, on the screens that the inbox opens.
  useReturn(refresh)

  // The message that tells of a post also comes and goes with it.
  const news = entries && (entries.find(({portalID}) => portalID)?.key ?? '')
  const known = useRef<string>(undefined)
  useEffect(() => {
    if (known.current !== undefined) void refresh()
    known.current = news
  }, [news, refresh])

  const isLate = useLate(true, patience)
  return {items: value ?? none, isAwaited: isLoading && !isLate}
}
