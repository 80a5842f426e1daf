import type {Classroom} from '#/core/partnerRecords'
import type {PostNames} from '#/core/postTokens'
import {Database} from '#/services/Database'
import {byId} from './connectedSchool'

/**
 * The data of a response, or undefined if the request fails. For data that a screen can do without, such as the names
 * in posts.
 */
export const dataOrUndefined = <Data>(request: Promise<{data: Data}>) =>
  request.then(
    ({data}) => data,
    error => void console.log("The school didn't answer:", error),
  )

/** The lessons that are taught in these classrooms, by id. */
export async function lessonsOf(classrooms: Classroom[] = []) {
  const sets = classrooms.flatMap(({lesson_set_id}) => lesson_set_id ?? [])
  return sets.length ? dataOrUndefined(Database.wfFetchLessonSetDetails(sets)) : undefined
}

/** Names of the people and lessons in posts, as far as parents may read them. */
export async function fetchPostNamesForParent(): Promise<PostNames> {
  const [children, users, lessons] = await Promise.all([
    dataOrUndefined(Database.wfFetchAllChildrenSimple()),
    dataOrUndefined(Database.wfFetchAllUsersSimple()),
    dataOrUndefined(Database.wfFetchOwnClassrooms()).then(lessonsOf),
  ])
  return {children: byId(children), users: byId(users), lessons}
}
