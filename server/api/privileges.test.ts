import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {EndpointName} from '#/core/endpoints'
import type {Person} from '../seeds/people.ts'
import {schoolSchedule} from '../seeds/school.ts'
import {openSchool} from './testSchool.ts'

/**
 * nora is a parent, priya edits one screen and may write to some members, theo is an admin, marisol created the app,
 * robin is staff. lucia is a parent who created another app, Old Mill Players.
 */
const everybody: Person[] = ['lucia', 'nora', 'priya', 'theo', 'marisol', 'robin']
const notification = {title: 'Hello', body: 'There'}
const tomorrow = new Date(Date.now() + 86_400_000).toISOString()

const cases: [endpoint: EndpointName, body: Record<string, unknown>, may: Person[]][] = [
  // Priya may only write to some members, but this goes to everybody.
  ['send-push-notification', notification, ['theo', 'marisol', 'robin']],
  ['create-scheduled-notification', {timestamp: tomorrow, notification}, ['theo', 'marisol', 'robin']],
  // Priya may delete only what she has scheduled herself. If an event doesn't exist, the request succeeds without
  // deleting anything.
  ['delete-scheduled-event', {eventID: 'any'}, ['priya', 'theo', 'marisol', 'robin']],
  ['delete-scheduled-event', {eventID: Object.keys(schoolSchedule)[0]}, ['theo', 'marisol', 'robin']],
  // Only for the app's owner and staff.
  ['delete-all-scheduled-notifications', {}, ['marisol', 'robin']],
  ['get-anonymized-users', {}, ['priya', 'theo', 'marisol', 'robin']],
  ['send-invitations', {commaSeparatedEmails: 'new@example.org'}, ['theo', 'marisol', 'robin']],
  ['add-portal-for-all-users', {portalID: 'clubs', index: 0}, ['theo', 'marisol', 'robin']],
  ['add-task-for-all-users', {task: 'registerForGroups', type: 'todo'}, ['theo', 'marisol', 'robin']],
  [
    'send-text-messages-and-phone-calls',
    {commaSeparatedPhoneNumbers: '555-0100', message: 'Hi', shouldText: true},
    ['theo', 'marisol', 'robin'],
  ],
  ['update-phone-credits', {credits: 9000}, ['robin']],
  // A command to the pipeline that releases builds.
  ['trigger-forgemill', {command: 'publish all'}, ['robin']],
  ['update-commerce-vantilo-fees', {vantiloFees: {overallPercent: 0.01}}, ['robin']],
  // Fees are fractions: 15 would be 1500 %.
  ['update-commerce-vantilo-fees', {vantiloFees: {overallPercent: 0, card: {percent: 15}}}, []],
  // Nora is also a member of Riverbend Rowing Club.
  ['stripe-connected-account-fetch-products', {databaseAppID: 'RiverbendRowing'}, ['nora', 'robin']],
  ['delete-activity-feed-post', {activityFeedID: 'schoolBoard', postID: 'any'}, ['theo', 'marisol', 'robin']],
  ['ai-generate-portal', {messages: [{role: 'user', content: 'Hi'}]}, ['priya', 'theo', 'marisol', 'robin']],
  ['post-form-response', {formID: 'volunteer', answers: {}}, ['lucia', 'nora', 'priya', 'theo', 'marisol', 'robin']],
  // Being a member or an admin of Maple Hollow gives no access to Old Mill Players, which Lucia created.
  ['post-form-response', {databaseAppID: 'OldMillPlayers', formID: 'rehearsals'}, ['lucia', 'robin']],
  ['send-push-notification', {databaseAppID: 'OldMillPlayers', ...notification}, ['lucia', 'robin']],
  // An id becomes part of a database path, so it can't contain slashes.
  ['post-form-response', {formID: 'x/../../security'}, []],
  ['update-phone-credits', {databaseAppID: 'X/users', credits: 1}, []],
]

for (const [endpoint, body, allowed] of cases) {
  test(`${allowed.join(', ') || 'nobody'} may call ${endpoint} with ${JSON.stringify(body)}`, async () => {
    for (const person of everybody) {
      const {sendRequest, records, sent} = openSchool()
      const before = records.root
      const reply = await sendRequest(person, endpoint, body)
      const isRefused = typeof reply === 'object' && reply !== null && 'success' in reply && reply.success === false
      assert.equal(!isRefused, allowed.includes(person), `${person}: ${JSON.stringify(reply)}`)
      if (isRefused)
        assert.deepEqual([records.root, sent], [before, []], `${person} was refused, yet something changed`)
    }
  })
}

test('a malformed notification is refused and reaches nobody', async () => {
  const {sendRequest, sent} = openSchool()
  const audiences = ['some', {groups: 'choir'}, {groups: [null]}, {users: [['nora']]}]
  const malformed = [{title: 7}, {title: ['x']}, ...audiences.map(audience => ({title: 'x', audience}))]
  for (const body of malformed)
    assert.equal(((await sendRequest('theo', 'send-push-notification', body)) as {success: boolean}).success, false)
  assert.deepEqual(sent, [])
})
