import {useIsFocused} from '@react-navigation/native'
import {useMemo} from 'react'
import {asyncMap} from '#/core/lists'
import {NoResponseError} from '#/core/outcomes'
import {dataOrUndefined, fetchPostNamesForParent} from '#/people/postNames'
import {useOwnChildren} from '#/people/useOwnChildren'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {useTimedOut} from '#/ui/useTimedOut'
import {childItems} from './inboxItems'

/** How long the inbox waits for the school service before it shows its other rows, in ms. */
const timeout = 2500

/** Inbox rows for the member's children at the connected school. */
export function useChildActivity() {
  const member = useRead(() => Database.fetchAllUserData(), [])
  const {wfChildren, wfChildrenLoading, wfRefusal, isPending} = useOwnChildren(member.value, useIsFocused())
  const ids = wfChildren.map(({id}) => id).join()
  const activity = useRead(async () => {
    if (!ids) return null
    const readPosts = async (id: string) => [id, await dataOrUndefined(Database.wfFetchOwnChildActivity(id))] as const
    const [namesInPosts, posts] = await Promise.all([fetchPostNamesForParent(), asyncMap(ids.split(','), readPosts)])
    // An error keeps the earlier rows. If requests for some children succeed, only the other children are left out.
    if (posts.every(([, found]) => !found)) throw new NoResponseError('readFailed')
    return {namesInPosts, posts: Object.fromEntries(posts)}
  }, [ids])
  useOnRefocus(() => void activity.refetchSilently())

  const {value} = activity
  const items = useMemo(() => {
    const children = value ? [...wfChildren].sort((a, b) => a.id - b.id) : []
    return children.flatMap(child => childItems(child, value?.posts[child.id] ?? [], value?.namesInPosts ?? {}))
  }, [wfChildren, value])

  const isLoading = wfChildrenLoading || (ids !== '' && activity.isLoading)
  const isLate = useTimedOut(true, timeout)
  // `isPending` means that the school's first response hasn't arrived. For members whom the school doesn't know,
  // `wfChildrenLoading` is false even then.
  return {items, isLoading, refusal: wfRefusal, isAwaited: (isPending || isLoading) && !isLate}
}
