import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Json} from '../records.ts'
import {type Person, uidOf} from '../seeds/people.ts'
import {inSchool, openSchool} from './testSchool.ts'

const chatOf = (members: Person[], thread: Json) => ({
  [inSchool('chats/trip')]: {members: Object.fromEntries(members.map(person => [uidOf(person), true])), thread},
})

test('after the creator of a chat has left, a parent reaches the teacher who answered, and no other parents', async () => {
  const school = openSchool()
  const {records, world} = school
  const thread = {1: {message: 'When?', sender: uidOf('dan')}, 2: {message: 'On Monday.', sender: uidOf('marisol')}}
  records.update(chatOf(['nora', 'dan', 'lucia', 'marisol'], thread))
  records.update({[inSchool(`users/${uidOf('dan')}`)]: null})
  const line = {message: 'School is closed', sender: uidOf('nora')}
  records.update({[inSchool(`chats/trip/thread/${world.now().getTime()}`)]: line})
  await school.ask('nora', 'post-chat-message', {chatID: 'trip', notificationKey: 'trip', message: line.message})
  const isNotified = (person: Person) => records.get(inSchool(`users/${uidOf(person)}/notifications/all/trip`)) !== null
  assert.deepEqual([isNotified('marisol'), isNotified('lucia')], [true, false])
})
