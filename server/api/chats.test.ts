import assert from 'node:assert/strict'
import {test} from 'node:test'
import {Tree} from '../database/tree.ts'
import type {Json} from '../records.ts'
import {type Person, uidOf} from '../seeds/people.ts'
import {sendMissingChatNotifications} from './chats.ts'
import {inSchool, openSchool} from './testSchool.ts'

const chatOf = (members: Person[], thread: Json) => ({
  [inSchool('chats/trip')]: {members: Object.fromEntries(members.map(person => [uidOf(person), true])), thread},
})

test('after a chat’s creator has left, a parent reaches the teacher who answered, and no other parents', async () => {
  const school = openSchool()
  const {records, context} = school
  const thread = {1: {message: 'When?', sender: uidOf('dan')}, 2: {message: 'On Monday.', sender: uidOf('marisol')}}
  records.update(chatOf(['nora', 'dan', 'lucia', 'marisol'], thread))
  records.update({[inSchool(`users/${uidOf('dan')}`)]: null})
  const entry = {message: 'School is closed', sender: uidOf('nora')}
  records.update({[inSchool(`chats/trip/thread/${context.now().getTime()}`)]: entry})
  await school.sendRequest('nora', 'post-chat-message', {
    chatID: 'trip',
    notificationKey: 'trip',
    message: entry.message,
  })
  const isNotified = (person: Person) => records.get(inSchool(`users/${uidOf(person)}/notifications/all/trip`)) !== null
  assert.deepEqual([isNotified('marisol'), isNotified('lucia')], [true, false])
})

test('a parent who adds a message with an earlier time to a teacher’s chat doesn’t become its creator', async () => {
  const {records, context, sendRequest} = openSchool()
  const now = context.now().getTime()
  records.update(chatOf(['nora', 'dan', 'marisol'], {[now]: {message: 'Bring boots', sender: uidOf('marisol')}}))
  const requestNotifications = (person: Person, message: string) =>
    sendRequest(person, 'post-chat-message', {chatID: 'trip', notificationKey: 'trip', message})
  await requestNotifications('marisol', 'Bring boots')
  records.update({
    [inSchool(`chats/trip/thread/${now - 60_000}`)]: {message: 'Hi', sender: uidOf('dan')},
    [inSchool(`chats/trip/thread/${now + 1}`)]: {message: 'No trip today', sender: uidOf('marisol')},
  })
  await requestNotifications('marisol', 'No trip today')
  assert.equal(records.get(inSchool(`users/${uidOf('nora')}/notifications/all/trip/body`)), 'No trip today')
})

test('a teacher still reaches parents in a chat whose creator left and rejoined as a parent', async () => {
  const {records, context, sendRequest} = openSchool()
  const [message, now] = ['No trip today', context.now().getTime()]
  records.update({
    ...chatOf(['nora', 'marisol'], {
      1: {message: 'Bring boots', sender: uidOf('theo')},
      [now]: {message, sender: uidOf('marisol')},
    }),
    [inSchool(`users/${uidOf('theo')}/type`)]: 'parent',
    [inSchool(`users/${uidOf('theo')}/privileges`)]: null,
  })
  await sendRequest('marisol', 'post-chat-message', {chatID: 'trip', notificationKey: 'trip', message})
  assert.equal(records.get(inSchool(`users/${uidOf('nora')}/notifications/all/trip/body`)), message)
})

test('after a restart of the server, all missed notifications are sent in order, and none twice', () => {
  const school = openSchool()
  const {sent} = school
  const now = school.context.now().getTime()
  const lines = Array.from({length: 200}, (_, n) => [now + n, {message: `${n}`, sender: uidOf('nora')}])
  school.records.update({
    ...chatOf(['nora', 'theo'], Object.fromEntries(lines)),
    [inSchool(`users/${uidOf('theo')}/devices/phone`)]: {pushToken: 'phone'},
    '/pushTokens/phone': {uid: uidOf('theo')},
  })
  const records = new Tree()
  records.root = school.records.root
  const restarted = {...school.context, records}
  school.advanceTime(60 * 60_000)
  // This run ends early, since its time is up now. The next run sends the remaining notifications.
  sendMissingChatNotifications(restarted, performance.now())
  assert.ok(sent.length < lines.length)
  sendMissingChatNotifications(restarted)
  sendMissingChatNotifications(restarted)
  assert.deepEqual(
    sent.flatMap(message => (message.kind === 'push' ? message.body : [])),
    lines.map((_, n) => `${n}`),
  )
})
