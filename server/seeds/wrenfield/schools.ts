import {asStored} from '../../wrenfield/school.ts'
import {accounts, type Person, password, uidOf} from '../people.ts'
import {daysAgo, iso} from '../time.ts'
import {forms} from './forms.ts'
import {lessons} from './lessons.ts'
import {children, classrooms, schoolID, thisSession, users} from './otterCreek.ts'
import {postsOf} from './posts.ts'
import {reports} from './reports.ts'
import {rowingSchool} from './rowing.ts'

const otterCreek = {
  name: 'Otter Creek Elementary',
  session: thisSession,
  platform: 'accepted' as const,
  users,
  classrooms,
  children,
  posts: postsOf({users, children, lessons}),
  forms,
  reports,
  lessons,
}

/** Both schools at Wrenfield. All of their people have the demo's password. */
export const wrenfield = {
  schools: {[schoolID]: asStored({...otterCreek, password}), 4311: asStored({...rowingSchool, password})},
}

export const schoolConnections = {
  OtterCreekElementary: {schoolID, connectedBy: uidOf('priya'), connectedAt: iso(daysAgo(140))},
}

const linked: [Person, wfUserID: number][] = [
  ['priya', 81],
  ['nora', 101],
  ['sam', 103],
  ['lucia', 104],
]
const owners = linked.map(([person, wfUserID]) => ({uid: uidOf(person), owner: accounts[person].email, wfUserID}))
export const schoolLinks = {
  OtterCreekElementary: Object.fromEntries(
    owners.map(({uid, owner, wfUserID}) => [uid, {wfUserID, wfSchoolID: schoolID, owner}]),
  ),
}

/** They have signed in with their school's account before. */
export const schoolSignIns = {
  [schoolID]: Object.fromEntries(owners.map(({uid, owner, wfUserID}) => [wfUserID, {uid, owner}])),
}

/** What a member's record says of the link. */
export function wfIDs(person: Person) {
  const wfUserID = new Map(linked).get(person)
  return {wfIDs: wfUserID ? {wfUserID, wfSchoolID: schoolID} : null}
}
