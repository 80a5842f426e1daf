import {RefusedError} from '../../records.ts'
import {lessonPage} from '../../wrenfield/lessonPage.ts'
import type {School} from '../../wrenfield/school.ts'
import {maybeIDIn} from '../body.ts'
import type {Endpoints} from '../contract.ts'
import {hasPrivilege, type SignedInCall} from '../privileges.ts'
import {linkedCaller, mustHaveConnectedSchool, personOf} from './connection.ts'
import {ownChild} from './families.ts'
import {wrenfieldID, wrenfieldIDIn} from './values.ts'

// Data that everybody who is linked to the school may read: names, lessons and photos.

const idAndName = ({id, first_name, last_name}: {id: number; first_name: string; last_name: string}) => ({
  id,
  first_name,
  last_name,
})

/** Admins who manage members or payments can read the school's records without being linked to a person there. */
function schoolFor(call: SignedInCall): School {
  const isAdmin = hasPrivilege(call.records, call.appID, call.caller, 'ManageUsers', 'Commerce')
  return isAdmin ? mustHaveConnectedSchool(call) : linkedCaller(call).school
}

export const schoolLife = {
  'wf-fetch-all-users-simple'(call) {
    const {school} = linkedCaller(call)
    const employees = school.all('users').filter(({roles}) => roles.includes('teacher') || roles.includes('admin'))
    return {success: true, data: employees.map(idAndName)}
  },

  'wf-fetch-all-children-simple'(call) {
    const {school} = linkedCaller(call)
    return {success: true, data: school.all('children').map(idAndName)}
  },

  'wf-fetch-lesson-sets'(call) {
    const lessons = schoolFor(call).all('lessons')
    const {lessonSetIDs} = call.body
    const sets = new Set(Array.isArray(lessonSetIDs) ? lessonSetIDs.map(wrenfieldID) : [])
    const wanted = lessons.filter(({set}) => sets.has(set))
    return {
      success: true,
      data: Object.fromEntries(wanted.map(({id, name, set}) => [id, {name, lessonSetID: set}])),
    }
  },

  'wf-fetch-lesson-details-html'(call) {
    const {childID, lessonSetID} = call.body
    const school = childID == null ? schoolFor(call) : ownChild(call).school
    const lesson = school.one('lessons', wrenfieldIDIn(call, 'lessonID'))
    if (!lesson || (lessonSetID != null && lesson.set !== wrenfieldID(lessonSetID))) {
      throw new RefusedError('This lesson is gone.')
    }
    return {success: true, data: lessonPage(lesson, call.origin)}
  },

  /** The photo of a member (`userID`) or of a person at the school (`wfID`). The default is the caller's own. */
  'wf-fetch-user-profile-photo'(call) {
    const school = schoolFor(call)
    const {wfID} = call.body
    const person =
      wfID == null
        ? personOf(call, call.appID, maybeIDIn(call, 'userID') ?? call.caller.uid, school)
        : school.one('users', wrenfieldID(wfID))
    if (!person?.photo) throw new RefusedError('There is no photo.')
    return {success: true, data: person.photo}
  },
} satisfies Endpoints
