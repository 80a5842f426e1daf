import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Json} from '../records.ts'
import {uidOf} from '../seeds/people.ts'
import {createMemberCopies, updateMemberCopies} from './memberCopies.ts'
import {appID, openSchool} from './testSchool.ts'

test("changes to a member's record reach its copies; only `memberDetails` has form answers and admins' notes", () => {
  const {records} = openSchool()
  const uid = uidOf('dan')
  const dan = `/apps/${appID}/users/${uid}`
  const readCopies = () =>
    ['memberCards', 'memberRecords', 'memberDetails'].map(copies => records.get(`/${copies}/${appID}/${uid}`))
  // Older versions stored the admins' note in `memberRecords`.
  records.update({[`/memberRecords/${appID}/${uid}/internalAdminNote`]: 'Sings'})
  createMemberCopies(records)
  assert.deepEqual(readCopies()[0], {
    isMember: true,
    firstName: 'Dan',
    lastName: 'Okafor',
    type: 'parent',
    groups: {snowDays: true, runningClub: true},
  })
  records.triggers.add(writes => updateMemberCopies(records, writes))
  const writes: Record<string, Json>[] = [
    {'/commerce/stripeCustomerID': 'cus_1', '/savedFormAnswers/absence/q1': 'Epilepsy'},
    {'/firstName': 'Daniel', '/groups/choir': true, '/year': '2031', '/tasks/done/tour': true},
    {'/notifications/all/hello': {title: 'Hello'}, '/notifications/unopened': true},
    {'/notifications/preferences/receiveEmailForAll': false},
    {'/notifications': {preferences: {receiveTextMessages: false}, all: {hello: {title: 'Hello'}}}},
    {'/groups': null, '/internalAdminNote': null},
    {'': {email: 'dan@example.org', firstName: 'Dan', notifications: {all: {hello: {title: 'Hello'}}}}},
  ]
  for (const write of writes) {
    records.update(Object.fromEntries(Object.entries(write).map(([field, value]) => [dan + field, value])))
    const updated = readCopies()
    // Copying the whole record again must give the same result.
    createMemberCopies(records)
    assert.deepEqual(updated, readCopies(), Object.keys(write).join())
    const [card, record, details] = updated
    assert.match(JSON.stringify(details), /Sings/)
    assert.doesNotMatch(JSON.stringify([card, record]), /Sings|Epilepsy|2031/)
    // No copy contains the inbox.
    assert.doesNotMatch(JSON.stringify(updated), /Hello|unopened/)
  }
  records.update({[dan]: null})
  assert.deepEqual(readCopies(), [null, null, null])
})
