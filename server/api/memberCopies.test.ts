import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Json} from '../records.ts'
import {uidOf} from '../seeds/people.ts'
import {copyAllMembers, copyMembers} from './memberCopies.ts'
import {appID, openSchool} from './testSchool.ts'

test('copies of member records stay up to date, without the inbox, and hide answers and notes from payments admins', () => {
  const {records} = openSchool()
  const [dan, ...copies] = ['apps', 'memberCards', 'memberRecords', 'memberDetails'].map(
    top => `/${top}/${appID}/${top === 'apps' ? 'users/' : ''}${uidOf('dan')}`,
  )
  // Older versions stored the note here.
  records.update({[`${copies[1]}/internalAdminNote`]: 'Sings'})
  copyAllMembers(records)
  const read = () => copies.map(copy => records.get(copy))
  assert.deepEqual(read()[0], {
    isMember: true,
    firstName: 'Dan',
    lastName: 'Okafor',
    type: 'parent',
    groups: {snowDays: true, runningClub: true},
  })
  records.triggers.add(writes => copyMembers(records, writes))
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
    const updated = read()
    copyAllMembers(records)
    assert.deepEqual(updated, read(), Object.keys(write).join())
    assert.match(JSON.stringify(updated[2]), /Sings/)
    assert.doesNotMatch(JSON.stringify(updated), /Hello|unopened/)
    assert.doesNotMatch(JSON.stringify(updated.slice(0, 2)), /Sings|Epilepsy|2031/)
  }
  records.update({[`${dan}`]: null})
  assert.deepEqual(read(), [null, null, null])
})
