import {asyncMap} from '#/core/lists'
import type {Child} from '#/core/partnerRecords'
import type {PostNames} from '#/core/postTokens'
import {byId} from '#/people/connectedSchool'
import {useOwnChildren} from '#/people/useOwnChildren'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {childItem, type InboxItem} from './inboxItems'

/** What the school doesn't tell stays out, without a word. */
const dataOf = <Data>(asked: Promise<{data: Data}>) =>
  asked.then(
    ({data}) => data,
    () => undefined,
  )

async function readLessons() {
  const classrooms = (await dataOf(Database.wfFetchOwnClassrooms())) ?? []
  const sets = classrooms.flatMap(({lesson_set_id}) => lesson_set_id ?? [])
  return sets.length ? dataOf(Database.wfFetchLessonSetDetails(sets)) : undefined
}

async function readNames(): Promise<PostNames> {
  const [children, users, lessons] = await Promise.all([
    dataOf(Database.wfFetchAllChildrenSimple()),
    dataOf(Database.wfFetchAllUsersSimple()),
    readLessons(),
  ])
  return {children: byId(children), users: byId(users), lessons}
}

async function readActivity(children: Child[]) {
  if (children.length === 0) return []
  const [names, posts] = await Promise.all([
    readNames(),
    asyncMap(children, ({id}) => dataOf(Database.wfFetchOwnChildActivity(id))),
  ])
  const items = children.map((child, at) => ({id: child.id, item: childItem(child, posts[at] ?? [], names)}))
  return items.sort((a, b) => a.id - b.id).flatMap(({item}) => item)
}

const none: InboxItem[] = []

/** A row for each child that the member has at the connected school. */
export function useChildActivity() {
  const member = useRead(() => Database.fetchAllUserData(), [])
  const {wfChildren, wfChildrenLoading} = useOwnChildren(member.value)
  const activity = useRead(() => readActivity(wfChildren), [wfChildren])
  return {items: activity.value ?? none, isLoading: wfChildrenLoading || (wfChildren.length > 0 && activity.isLoading)}
}
