import {asyncMap} from '#/core/lists'
import type {Child} from '#/core/partnerRecords'
import {dataIfAny, ownPostNames} from '#/people/postNames'
import {useOwnChildren} from '#/people/useOwnChildren'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {childItem, type InboxItem} from './inboxItems'

async function readActivity(children: Child[]) {
  if (children.length === 0) return []
  const [names, posts] = await Promise.all([
    ownPostNames(),
    asyncMap(children, ({id}) => dataIfAny(Database.wfFetchOwnChildActivity(id))),
  ])
  const items = children.map((child, at) => ({id: child.id, item: childItem(child, posts[at] ?? [], names)}))
  return items.sort((a, b) => a.id - b.id).flatMap(({item}) => item)
}

const none: InboxItem[] = []

/** A row for each child that the member has at the connected school. */
export function useChildActivity() {
  const member = useRead(() => Database.fetchAllUserData(), [])
  const {wfChildren, wfChildrenLoading, wfRefusal} = useOwnChildren(member.value)
  const activity = useRead(() => readActivity(wfChildren), [wfChildren])
  return {
    items: activity.value ?? none,
    isLoading: wfChildrenLoading || (wfChildren.length > 0 && activity.isLoading),
    refusal: wfRefusal,
  }
}
