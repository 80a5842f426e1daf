import assert from 'node:assert/strict'
import {test} from 'node:test'
import {uidOf} from '../seeds/people.ts'
import {copyOlderMembers} from './memberCopies.ts'
import {appID, openSchool} from './testSchool.ts'

test('members of older apps are copied once, without their inboxes, and later starts write nothing', () => {
  const {records} = openSchool()
  let changes = 0
  records.watchers.add(() => changes++)
  copyOlderMembers(records)
  copyOlderMembers(records)
  assert.equal(changes, 1)
  assert.deepEqual(records.get(`/memberCards/${appID}/${uidOf('dan')}`), {
    isMember: true,
    firstName: 'Dan',
    lastName: 'Okafor',
    type: 'parent',
    groups: {snowDays: true, runningClub: true},
  })
  const nora = records.get(`/memberRecords/${appID}/${uidOf('nora')}`)
  assert.doesNotMatch(JSON.stringify(nora), /unopened/)
})
