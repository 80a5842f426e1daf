import type {Classroom} from '#/core/partnerRecords'
import type {PostNames} from '#/core/postTokens'
import {Database} from '#/services/Database'
import {byId} from './connectedSchool'

/** Gives the data, or undefined when the school doesn't answer: posts can be read without it. */
export const dataIfAny = <Data>(asked: Promise<{data: Data}>) =>
  asked.then(
    ({data}) => data,
    error => void console.log("The school didn't answer:", error),
  )

/** The lessons that are taught in these classrooms, by id. */
export async function lessonsOf(classrooms: Classroom[] = []) {
  const sets = classrooms.flatMap(({lesson_set_id}) => lesson_set_id ?? [])
  return sets.length ? dataIfAny(Database.wfFetchLessonSetDetails(sets)) : undefined
}

/** The names of people and lessons in posts, as far as a parent may know them. */
export async function ownPostNames(): Promise<PostNames> {
  const [children, users, lessons] = await Promise.all([
    dataIfAny(Database.wfFetchAllChildrenSimple()),
    dataIfAny(Database.wfFetchAllUsersSimple()),
    dataIfAny(Database.wfFetchOwnClassrooms()).then(lessonsOf),
  ])
  return {children: byId(children), users: byId(users), lessons}
}
