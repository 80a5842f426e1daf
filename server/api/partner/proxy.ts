import type {Child} from '#/core/partnerRecords'
import {parseJSONObject} from '../../http.ts'
import {type Json, RefusedError} from '../../records.ts'
import type {EnrolledChild, Person, School} from '../../wrenfield/school.ts'
import {isMap, limitTotalSize, maybeTextIn, textIn} from '../body.ts'
import type {Endpoints} from '../contract.ts'
import {hasPrivilege, mustHavePrivilege, type SignedInCall} from '../privileges.ts'
import {mustHaveConnectedSchool} from './connection.ts'
import {isDay, wrenfieldID} from './values.ts'

/*
 * Requests to Wrenfield whose path the caller chooses. The platform's account there can access all schools, so only the
 * requests listed here are allowed, and every id must belong to the connected school.
 */

type ProxyCall = SignedInCall<'paramStringToAppend' | 'jsonBody' | 'seen'>
/** Handles a request to Wrenfield. `id` is the record's id in the request's path, if there is one. */
type Handler = (school: School, id: number, call: ProxyCall) => unknown

const refuseMissing = () => {
  throw new RefusedError('Wrenfield has no such record at this school.')
}

const publicFields = ({id, first_name, last_name, roles}: Person) => ({id, first_name, last_name, roles})

const today = (call: SignedInCall) => call.now().toISOString().slice(0, 10)

function childrenOf(school: School, _: number, call: ProxyCall) {
  const parameters = maybeTextIn(call, 'paramStringToAppend') ?? ''
  // A session is a school year in Wrenfield.
  const [matches, onlyCurrent, session] =
    /^(&only_current=true)?(?:&session_id=(all|\d{1,15}))?$/.exec(parameters) ?? []
  if (matches === undefined) throw new RefusedError('Wrenfield’s children can’t be asked for like that.')
  const sessionID = session === 'all' ? null : Number(session ?? school.session)
  const isIn = ({session_ids}: EnrolledChild) => sessionID === null || session_ids.includes(sessionID)
  // The default values sort before and after all dates.
  const isEnrolled = ({first_day = '', last_day = '9'}: EnrolledChild) =>
    first_day <= today(call) && last_day >= today(call)
  return school.all('children').filter(child => isIn(child) && (!onlyCurrent || isEnrolled(child)))
}

const correctable: (keyof Child)[] = [
  'first_name',
  'last_name',
  'birth_date',
  'gender',
  'program',
  'household_income',
  'dominant_language',
  'grade',
  'student_id',
  'hours_string',
  'allergies',
  'notes',
]
const maxTextLength = 5000

const recordIn = (call: ProxyCall, field: 'jsonBody' | 'seen') => parseJSONObject(maybeTextIn(call, field) ?? '{}')

function correctChild(school: School, id: number, call: ProxyCall) {
  const child: Child = school.one('children', id) ?? refuseMissing()
  for (const [field, value] of Object.entries(recordIn(call, 'seen'))) {
    if (value !== (child[field as keyof Child] ?? ''))
      throw new RefusedError('Somebody else has changed this meanwhile.')
  }
  const changes = recordIn(call, 'jsonBody')
  for (const [field, value] of Object.entries(changes)) {
    const isList = field === 'ethnicity' && Array.isArray(value) && value.every(item => typeof item === 'string')
    const isText = correctable.includes(field as keyof Child) && typeof value === 'string'
    if (!isList && !isText) throw new RefusedError(`Wrenfield doesn’t take this: ${field.slice(0, 60)}.`)
    if (field === 'birth_date' && !isDay(value)) throw new RefusedError('This isn’t a valid birth date.')
    limitTotalSize(value as Json, maxTextLength)
  }
  school.write('children', id, changes)
  return school.one('children', id)
}

function announce(school: School, _: number, call: ProxyCall) {
  const {announcement} = recordIn(call, 'jsonBody')
  const {subject, title, body: text} = isMap(announcement) ? announcement : {}
  if (!isMap(subject) || subject.type !== 'School' || wrenfieldID(subject.id) !== school.id) refuseMissing()
  const content = {title: textIn({body: {title}}, 'title'), body: maybeTextIn({body: {text}}, 'text') ?? ''}
  limitTotalSize(content, maxTextLength)
  const id = call.records.newKey()
  // `saidBy` is the app in which the announcement was written. That app notifies its members itself, so they get no
  // second notification from the school.
  school.write('announcements', id, {...content, saidBy: call.appID})
  return {id}
}

const handlers: [method: string, path: RegExp, handler: Handler][] = [
  ['get', /^\/api\/v1\/users\.json$/, school => school.all('users').map(publicFields)],
  [
    'get',
    /^\/api\/v1\/users\/(\d{1,15})\.json$/,
    (school, id) => publicFields(school.one('users', id) ?? refuseMissing()),
  ],
  ['get', /^\/api\/v1\/children\.json$/, childrenOf],
  ['get', /^\/api\/v1\/children\/(\d{1,15})\.json$/, (school, id) => school.one('children', id) ?? refuseMissing()],
  ['put', /^\/api\/v1\/children\/(\d{1,15})\.json$/, correctChild],
  ['get', /^\/api\/v1\/classrooms\.json$/, school => school.all('classrooms')],
  ['get', /^\/api\/v1\/forms\.json$/, school => school.all('forms')],
  ['get', /^\/classrooms\/all\/posts\.json$/, school => school.all('posts')],
  [
    'get',
    /^\/classrooms\/(\d{1,15})\/posts\.json$/,
    (school, id) => {
      if (!school.one('classrooms', id)) refuseMissing()
      return school.all('posts').filter(post => post.classroom_id === id)
    },
  ],
  ['post', /^\/frontend\/announcements\.json$/, announce],
]

/**
 * Requests that are also allowed for admins who only manage payments. They have to find families' children, but must
 * not see confidential data.
 */
const billingPaths = /^\/api\/v1\/(users|children|classrooms)[./]/
/** The fields that these admins get. */
const billingFields = new Set(
  `id first_name last_name birth_date gender profile_photo parent_ids classroom_ids session_ids program grade student_id
  hours_string first_day last_day roles name level lesson_set_id`.split(/\s+/),
)
const withBillingFieldsOnly = (found: unknown): unknown =>
  Array.isArray(found)
    ? found.map(withBillingFieldsOnly)
    : Object.fromEntries(Object.entries(found ?? {}).filter(([field]) => billingFields.has(field)))

export const proxy = {
  'wf-authenticated-api-call'(call) {
    const {appID} = call
    const path = textIn(call, 'endpoint')
    const method = (maybeTextIn(call, 'method') ?? 'get').toLowerCase()
    const managesMembers = hasPrivilege(call.records, appID, call.caller, 'ManageUsers')
    const isForBilling = method === 'get' && billingPaths.test(path)
    if (!isForBilling || !hasPrivilege(call.records, appID, call.caller, 'Commerce'))
      mustHavePrivilege(call, 'ManageUsers')
    const school = mustHaveConnectedSchool(call)

    const [, pattern, handler] =
      handlers.find(([handledMethod, pattern]) => handledMethod === method && pattern.test(path)) ?? []
    if (!pattern || !handler || (maybeTextIn(call, 'paramStringToAppend') && handler !== childrenOf))
      throw new RefusedError('Wrenfield isn’t asked for this.')
    const found = handler(school, Number(pattern.exec(path)?.[1]), call)
    const data = (managesMembers ? found : withBillingFieldsOnly(found)) as Json
    // `returnAsJSON: false` asks for the text of Wrenfield's reply, without parsing it.
    return {success: true, data: call.body.returnAsJSON === false ? JSON.stringify(data) : data}
  },
} satisfies Endpoints
