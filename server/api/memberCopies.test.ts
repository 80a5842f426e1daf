import assert from 'node:assert/strict'
import {test} from 'node:test'
import {uidOf} from '../seeds/people.ts'
import type {Json} from './contract.ts'
import {copyAllMembers, copyMembers} from './memberCopies.ts'
import {appID, openSchool} from './testSchool.ts'

test('copies follow their members field by field, without the inbox, and keep what admins have noted', () => {
  const {records} = openSchool()
  const [dan, card, copy] = ['apps', 'memberCards', 'memberRecords'].map(
    top => `/${top}/${appID}/${top === 'apps' ? 'users/' : ''}${uidOf('dan')}`,
  )
  copyAllMembers(records)
  assert.deepEqual(records.get(`${card}`), {
    isMember: true,
    firstName: 'Dan',
    lastName: 'Okafor',
    type: 'parent',
    groups: {snowDays: true, runningClub: true},
  })
  records.followers.add(writes => copyMembers(records, writes))
  records.update({[`${copy}/internalAdminNote`]: 'Sings'})
  const writes: Record<string, Json>[] = [
    {'/firstName': 'Daniel', '/groups/choir': true, '/year': '2031', '/tasks/done/tour': true},
    {'/notifications/all/hello': {title: 'Hello'}, '/notifications/unopened': true},
    {'/notifications/preferences/receiveEmailForAll': false},
    {'/notifications': {preferences: {receiveTextMessages: false}, all: {hello: {title: 'Hello'}}}},
    {'/groups': null},
    {'': {email: 'dan@example.org', firstName: 'Dan', notifications: {all: {hello: {title: 'Hello'}}}}},
  ]
  for (const write of writes) {
    records.update(Object.fromEntries(Object.entries(write).map(([field, value]) => [dan + field, value])))
    const followed = [records.get(`${card}`), records.get(`${copy}`)]
    copyAllMembers(records)
    assert.deepEqual(followed, [records.get(`${card}`), records.get(`${copy}`)], Object.keys(write).join())
    assert.match(JSON.stringify(followed), /Sings/)
    assert.doesNotMatch(JSON.stringify(followed), /Hello|unopened/)
  }
  records.update({[`${dan}`]: null})
  assert.deepEqual([records.get(`${card}`), records.get(`${copy}`)], [null, null])
})
