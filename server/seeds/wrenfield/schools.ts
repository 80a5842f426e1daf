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
  // The id of the current school year.
  session: thisSession,
  // The platform has accepted the school's invitation, so apps can read the school's data.
  platform: 'accepted' as const,
  users,
  classrooms,
  children,
  posts: postsOf({users, children, lessons}),
  forms,
  reports,
  lessons,
}

/** The data of the school service: two schools. All people there have the password of the demo accounts. */
export const wrenfield = {
  schools: {[schoolID]: asStored({...otterCreek, password}), 4311: asStored({...rowingSchool, password})},
}

export const schoolConnections = {
  OtterCreekElementary: {schoolID, connectedBy: uidOf('priya'), connectedAt: iso(daysAgo(140))},
}

const linkedAccounts: (Account & {wfUserID: number})[] = [
  {...accounts.priya, wfUserID: 81},
  {...accounts.nora, wfUserID: 101},
  {...accounts.sam, wfUserID: 103},
  {...accounts.lucia, wfUserID: 104},
  ...Object.values(families),
]

/** Links between accounts and people of the school. `owner` is the e-mail address that the member has confirmed. */
const confirmedLinks = linkedAccounts.map(({uid, email, wfUserID}) => ({uid, owner: email, wfUserID}))
export const schoolLinks = {
  OtterCreekElementary: Object.fromEntries(
    confirmedLinks.map(({uid, owner, wfUserID}) => [uid, {wfUserID, wfSchoolID: schoolID, owner}]),
  ),
}

/** The accounts of people who have signed in through the school, by their id there. */
export const schoolSignIns = {
  [schoolID]: Object.fromEntries(
    confirmedLinks.map(({uid, owner, wfUserID}) => [wfUserID, {uid, owner, email: owner}]),
  ),
}

/** The link to the school service in a member's record. */
export const wfIDs = (wfUserID: number) => ({wfIDs: {wfUserID, wfSchoolID: schoolID}})
