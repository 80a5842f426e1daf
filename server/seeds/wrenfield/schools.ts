import {asStored} from '../../wrenfield/school.ts'
import {type Account, accounts, password, uidOf} from '../people.ts'
import {daysAgo, iso} from '../time.ts'
import {families} from './families.ts'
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

/** Both schools of the school service. All people have the demo's password. */
export const wrenfield = {
  schools: {[schoolID]: asStored({...otterCreek, password}), 4311: asStored({...rowingSchool, password})},
}

export const schoolConnections = {
  OtterCreekElementary: {schoolID, connectedBy: uidOf('priya'), connectedAt: iso(daysAgo(140))},
}

const linked: (Account & {wfUserID: number})[] = [
  {...accounts.priya, wfUserID: 81},
  {...accounts.nora, wfUserID: 101},
  {...accounts.sam, wfUserID: 103},
  {...accounts.lucia, wfUserID: 104},
  ...Object.values(families),
]

/** Links that the owners of these addresses have confirmed. */
const owners = linked.map(({uid, email, wfUserID}) => ({uid, owner: email, wfUserID}))
export const schoolLinks = {
  OtterCreekElementary: Object.fromEntries(
    owners.map(({uid, owner, wfUserID}) => [uid, {wfUserID, wfSchoolID: schoolID, owner}]),
  ),
}

/** People who have signed in with their school's account before. */
export const schoolSignIns = {
  [schoolID]: Object.fromEntries(owners.map(({uid, owner, wfUserID}) => [wfUserID, {uid, owner, email: owner}])),
}

/** The link to the school service in a member's record. */
export const wfIDs = (wfUserID: number) => ({wfIDs: {wfUserID, wfSchoolID: schoolID}})
