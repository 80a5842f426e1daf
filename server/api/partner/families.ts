import {RefusedError, read} from '../../records.ts'
import {careLog} from '../../wrenfield/careLog.ts'
import {answersOf} from '../../wrenfield/formPage.ts'
import {signedURL} from '../../wrenfield/pageKeys.ts'
import {textIn} from '../body.ts'
import type {Endpoints} from '../contract.ts'
import {paymentAccountIfMember} from '../payments/access.ts'
import {ensureCustomer} from '../payments/payers.ts'
import {memberOf, type SignedInCall} from '../privileges.ts'
import {linkedCaller, payerPath} from './connection.ts'
import {isDay, wrenfieldIDIn} from './values.ts'

// Endpoints for parents. They return data about the caller's own children only.

function family(call: SignedInCall) {
  const {school, person} = linkedCaller(call)
  const children = school.all('children').filter(child => child.parent_ids.includes(person.id))
  return {school, person, children}
}

export function ownChild(call: SignedInCall<'childID'>) {
  const {school, person, children} = family(call)
  const childID = wrenfieldIDIn(call, 'childID')
  const child = children.find(({id}) => id === childID)
  if (!child) throw new RefusedError('You can only see your own children.')
  return {school, person, child}
}

type OwnChild = ReturnType<typeof ownChild>

/** An endpoint that returns data about one of the caller's children. */
const aboutChild =
  <Found, Call extends SignedInCall<'childID'>>(find: (own: OwnChild, call: Call) => Found) =>
  (call: Call) => ({success: true, data: find(ownChild(call), call)})

const pageOf = ({records, origin}: SignedInCall, {school, person, child}: OwnChild, page: string) =>
  signedURL(records, origin, `s/${school.id}/children/${child.id}/${page}`, person.id)

const maxDays = 31
const dayLength = 86_400_000

function daysIn(call: SignedInCall<'startDate' | 'endDate'>) {
  const [first, last] = (['startDate', 'endDate'] as const).map(field => {
    const day = textIn(call, field)
    if (!isDay(day)) throw new RefusedError('A day is written as 2024-03-05.')
    return Date.parse(day)
  }) as [number, number]
  const count = (last - first) / dayLength + 1
  if (!(count >= 1 && count <= maxDays)) throw new RefusedError(`Ask for 1 to ${maxDays} days.`)
  return Array.from({length: count}, (_, n) => new Date(first + n * dayLength).toISOString().slice(0, 10))
}

export const families = {
  'wf-fetch-own-children': call => ({success: true, data: family(call).children}),

  'wf-fetch-own-classrooms'(call) {
    const {school, children} = family(call)
    // Includes former classrooms: the app needs them to find the names of the lessons in the children's earlier posts.
    const posts = school.all('posts').filter(({child_ids}) => children.some(({id}) => child_ids.includes(id)))
    const rooms = new Set([...children.flatMap(child => child.classroom_ids), ...posts.map(post => post.classroom_id)])
    return {success: true, data: school.all('classrooms').filter(({id}) => rooms.has(id))}
  },

  'wf-fetch-own-child-activity': aboutChild(({school, child}) =>
    school.all('posts').filter(post => post.child_ids.includes(child.id)),
  ),

  'wf-fetch-own-child-forms': aboutChild((own, call) =>
    own.school
      .all('forms')
      .filter(form => form.child_id === own.child.id)
      .map(form => ({...form, fields: answersOf(form), formLink: pageOf(call, own, `forms/${form.id}`)})),
  ),

  'wf-fetch-own-child-conference-reports': aboutChild((own, call) =>
    own.school
      .all('reports')
      .filter(report => report.child_id === own.child.id)
      .map(report => ({...report, reportLink: pageOf(call, own, `reports/${report.id}`)})),
  ),

  'wf-fetch-own-child-daily-tracking': aboutChild((own, call) => {
    const days = daysIn(call)
    const events = days.flatMap(day => careLog(own.school, own.child, day, call.now()))
    return {events, ...(events.length > 0 && {dailyTrackingLink: pageOf(call, own, `days/${days.at(-1)}`)})}
  }),

  /** If another member pays for the child already, only an admin can change that. */
  'wf-set-self-as-own-child-payment-profile'(call) {
    const {records, caller, appID} = call
    const {child} = ownChild(call)
    const path = payerPath(appID, child.id)
    const payer = read<string>(records, path)
    if (payer && payer !== caller.uid && memberOf(records, appID, payer)) {
      throw new RefusedError('Somebody pays for this child already. The school can change that.')
    }
    ensureCustomer(call, paymentAccountIfMember(call), caller.uid)
    records.update({[path]: caller.uid})
  },
} satisfies Endpoints
