import assert from 'node:assert/strict'
import {test} from 'node:test'
import {uidOf} from '../seeds/people.ts'
import {makeMissingCards} from './memberCards.ts'
import {appID, openSchool} from './testSchool.ts'

test('apps that are older than the cards get theirs once, and later starts write nothing', () => {
  const {records} = openSchool()
  let changes = 0
  records.watchers.add(() => changes++)
  makeMissingCards(records)
  makeMissingCards(records)
  assert.equal(changes, 1)
  assert.deepEqual(records.get(`/memberCards/${appID}/${uidOf('dan')}`), {
    isMember: true,
    firstName: 'Dan',
    lastName: 'Okafor',
    type: 'parent',
    groups: {snowDays: true, runningClub: true},
  })
})
