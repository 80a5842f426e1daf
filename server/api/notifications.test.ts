import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {UserNotification} from '#/core/records'
import {platform} from '../../builds/settings.ts'
import {Tree} from '../database/tree.ts'
import {read} from '../records.ts'
import {classmates} from '../seeds/classmates.ts'
import {accounts, type Person, uidOf} from '../seeds/people.ts'
import {sendMissingChatNotifications} from './chats.ts'
import {sendDueNotifications} from './scheduling.ts'
import {inSchool, openSchool} from './testSchool.ts'

const inbox = (school: ReturnType<typeof openSchool>, person: Person, records = school.records) =>
  Object.entries(
    read<Record<string, UserNotification>>(records, inSchool(`users/${uidOf(person)}/notifications/all`)) ?? {},
  )

const recipientsOf = (school: ReturnType<typeof openSchool>, title: string) =>
  (Object.keys(accounts) as Person[]).filter(person => inbox(school, person).some(([, entry]) => entry.title === title))

test('recipients must match every limit of the audience', async () => {
  const mainMembers: Person[] = ['marisol', 'theo', 'nora', 'priya', 'dan', 'lucia', 'sam', 'ivy', 'demo']
  const cases: [audience: object | undefined, expected: Person[]][] = [
    [undefined, mainMembers],
    [{accountTypes: ['parent', 'student']}, ['nora', 'dan', 'lucia', 'sam', 'ivy', 'demo']],
    [{accountTypes: ['parent'], groups: ['choir', 'snowDays']}, ['nora', 'dan', 'lucia']],
    [{accountTypes: ['parent'], groups: ['choir'], users: [uidOf('lucia'), uidOf('ivy')]}, ['lucia']],
    [{accountTypes: [], groups: [], users: [], invitationStatus: 'invited'}, []],
  ]
  for (const [audience, expected] of cases) {
    const school = openSchool()
    const reply = await school.sendRequest('theo', 'send-push-notification', {title: 'Counting', audience})
    const outcome = [(reply as {success: boolean}).success, recipientsOf(school, 'Counting')]
    assert.deepEqual(outcome, [expected.length > 0, expected])
  }
  const members = await openSchool().sendRequest('theo', 'get-anonymized-users')
  assert.equal(Object.values(members as object).flat().length, mainMembers.length + classmates.length)
  const named = await openSchool().sendRequest('theo', 'get-anonymized-users', {users: [uidOf('lucia')]})
  assert.deepEqual(Object.keys(named as object), ['parent'])
})

test('a deleted group reaches nobody, and a shared phone number gets one text', async () => {
  const school = openSchool()
  const send = (groups: string[], title: string) =>
    school.sendRequest('theo', 'send-push-notification', {
      title,
      audience: {groups},
      deliveryMethod: {textMessage: true},
    })
  const withPhoneNumber = (person: Person, phoneNumber: string) => ({
    [inSchool(`users/${uidOf(person)}/phoneNumber`)]: phoneNumber,
    [inSchool(`users/${uidOf(person)}/notifications/preferences`)]: null,
    [inSchool(`users/${uidOf(person)}/groups`)]: {runningClub: true, choir: true},
  })
  school.records.update({
    [inSchool('userGroups/all/choir')]: null,
    [inSchool('textsAndCalls/currentCredits')]: 10,
    ...withPhoneNumber('dan', '802-555-0199'),
    ...withPhoneNumber('sam', '+1 (802) 555-0199'),
  })
  assert.match(JSON.stringify(await send(['choir'], 'Singing')), /group that it was for was deleted/)
  assert.deepEqual(await send(['choir', 'runningClub'], 'Running'), {success: true})
  assert.deepEqual([recipientsOf(school, 'Singing'), recipientsOf(school, 'Running')], [[], ['priya', 'dan', 'sam']])
  assert.equal(school.sent.filter(({kind}) => kind === 'text').length, 1)
  assert.equal(school.records.get(inSchool('textsAndCalls/currentCredits')), 9)
})

test('a sender who may only notify some groups must choose among them, if the app supports such limits', async () => {
  const school = openSchool()
  const send = (audience?: object) => school.sendRequest('priya', 'send-push-notification', {title: 'Run', audience})
  const refusal = {success: false, message: 'You may only write to some account types and groups. Choose among those.'}
  assert.deepEqual(await send(), refusal)
  assert.deepEqual(await send({accountTypes: ['parent'], groups: ['choir']}), refusal)
  assert.deepEqual(await send({accountTypes: ['parent'], groups: ['runningClub']}), {success: true})
  assert.deepEqual(recipientsOf(school, 'Run'), ['dan'])
  school.records.update({[inSchool('content/globalConfig/granularSecurityEnabled')]: null})
  assert.deepEqual(await send(), {success: true})
})

test('texts cost credits, invited people get e-mails, and a shared phone gets the messages of one user', async () => {
  const school = openSchool()
  const phone = (used: string) => ({shared: {pushToken: 'phone', lastUsedAtTimestamp: used}})
  school.records.update({
    [inSchool('textsAndCalls/currentCredits')]: 4,
    [inSchool(`users/${uidOf('nora')}/devices`)]: phone('2026-01-01'),
    [inSchool(`users/${uidOf('ivy')}/devices`)]: phone('2026-01-02'),
    '/pushTokens/phone': {uid: uidOf('ivy'), at: school.context.now().getTime()},
    // A deleted account gets nothing more.
    [inSchool('users/gone')]: {email: 'gone@example.org', devices: {old: {pushToken: 'old'}}},
    '/pushTokens/old': {uid: 'gone', at: school.context.now().getTime()},
    // Members write these records, which may contain anything.
    [inSchool(`users/${uidOf('sam')}/devices/odd`)]: {pushToken: 'phone', lastUsedAtTimestamp: {toString: 'x'}},
    [inSchool(`users/${uidOf('lucia')}/devices`)]: phone('2999-01-01'),
    [inSchool(`users/${uidOf('dan')}/notifications/preferences`)]: {receiveTextMessages: false},
    [inSchool('userInvitations/users/new')]: {email: 'new@example.org', phoneNumber: '555-0199'},
  })
  const deliveryMethod = {pushNotification: true, email: true, textMessage: true, phoneCall: true}
  const send = () =>
    school.sendRequest('theo', 'send-push-notification', {title: 'Snow', body: 'Stay in', deliveryMethod})

  assert.deepEqual(await send(), {success: true})
  const to = (kind: string) => school.sent.filter(message => message.kind === kind).map(message => message.to)
  // Nora, Lucía and Theo have phone numbers and accept both. Dan only accepts calls. Reaching a phone costs one credit,
  // even with a text and a call.
  assert.deepEqual([to('text').length, to('call').length, to('push')], [3, 4, ['phone']])
  assert.equal(to('email').includes('new@example.org'), true)
  const counts = () =>
    Object.values(
      read<Record<string, {numberUsersSentTo: number}>>(school.records, inSchool('notifications/all')) ?? {},
    )
      .slice(-1)
      .map(({numberUsersSentTo}) => numberUsersSentTo)
  // The school's 37 members, the deleted account and the invited person.
  assert.deepEqual(counts(), [39])
  assert.equal(school.sent.find(message => message.kind === 'push')?.uid, uidOf('ivy'))
  assert.equal(school.records.get(inSchool('textsAndCalls/currentCredits')), 0)

  school.sent.length = 0
  // Lucía has just copied the phone's push token into her own record. She still gets no push messages there, since the
  // phone has registered itself for Ivy in `/pushTokens`.
  school.records.update({[inSchool(`users/${uidOf('lucia')}/devices`)]: phone(school.context.now().toISOString())})
  deliveryMethod.email = false
  assert.match(JSON.stringify(await send()), /not enough phone credits/)
  // Without e-mail, the invited person can't be reached.
  assert.deepEqual(counts(), [38])
  assert.deepEqual([to('text'), to('call'), to('push')], [[], [], ['phone']])
  assert.equal(school.sent.find(message => message.kind === 'push')?.uid, uidOf('ivy'))
})

test('a scheduled notification is sent once and on time, even after a restart', async () => {
  const school = openSchool()
  school.records.update({'/scheduledEvents': null})
  const timestamp = new Date(school.context.now().getTime() + 60_000).toISOString()
  await school.sendRequest('theo', 'create-scheduled-notification', {timestamp, notification: {title: 'Later'}})

  const records = new Tree()
  records.root = school.records.root
  const restarted = {...school.context, records}
  sendDueNotifications(restarted)
  assert.deepEqual(inbox(school, 'nora', records).filter(([, {title}]) => title === 'Later').length, 0)
  school.advanceTime(60_000)
  sendDueNotifications(restarted)
  sendDueNotifications(restarted)
  assert.deepEqual(inbox(school, 'nora', records).filter(([, {title}]) => title === 'Later').length, 1)
  assert.equal(records.get('/scheduledEvents'), null)
})

test('a chat has one entry in each inbox, which never replaces another message', async () => {
  const school = openSchool()
  const {records} = school
  const entry = (person: Person, key: string) => inSchool(`users/${uidOf(person)}/notifications/all/${key}`)
  records.update({
    [inSchool('chats/trip')]: {
      members: Object.fromEntries(['priya', 'nora', 'dan', 'lucia', 'sam'].map(name => [uidOf(name as Person), true])),
      thread: {1: {message: 'Who comes along?', sender: uidOf('priya')}},
    },
    [entry('lucia', 'older')]: {title: 'The trip', chat: 'trip'},
    [entry('sam', 'shared')]: {title: 'Something else'},
  })
  const message = `${'x'.repeat(99)}\nand more`
  let time = school.context.now().getTime()
  const sendMessage = (person: Person, fields: {chatID: string; notificationKey?: string; title?: string}) => {
    records.update({[inSchool(`chats/${fields.chatID}/thread/${time++}`)]: {message, sender: uidOf(person)}})
    return school.sendRequest(person, 'post-chat-message', {...fields, message})
  }
  await sendMessage('nora', {chatID: 'trip', notificationKey: 'shared'})

  const {title, body, chat, unopened} = read<UserNotification>(records, entry('dan', 'shared')) ?? {}
  assert.deepEqual([title, body, chat, unopened], ['Nora Whitfield', `${'x'.repeat(99)} ...`, 'trip', true])
  assert.equal(read<UserNotification>(records, entry('lucia', 'older'))?.title, 'The trip')
  assert.equal(records.get(entry('lucia', 'shared')), null)
  assert.deepEqual(records.get(entry('sam', 'shared')), {title: 'Something else'})
  assert.equal(inbox(school, 'sam').filter(([, found]) => found.chat === 'trip').length, 1)
  assert.equal(records.get(entry('nora', 'shared')), null)
  records.update({[inSchool(`chats/help/members`)]: {[uidOf('ellis')]: true, [uidOf('nora')]: true}})
  await sendMessage('ellis', {chatID: 'help', notificationKey: 'help', title: ' '})
  assert.equal(read<UserNotification>(records, entry('nora', 'help'))?.title, 'App Help')

  // The title of a direct chat is the other member's current name, whatever title the request contains.
  const direct = [uidOf('nora'), uidOf('dan')].sort().join('-')
  const thread = {1: {message: 'Hi', sender: uidOf('dan')}}
  records.update({[inSchool(`chats/${direct}`)]: {members: {[uidOf('dan')]: true, [uidOf('nora')]: true}, thread}})
  const greet = () => sendMessage('nora', {chatID: direct, title: 'Nora (Re: Dan)'})
  await greet()
  records.update({[inSchool(`users/${uidOf('nora')}/lastName`)]: 'Sandoval'})
  await greet()
  const titles = inbox(school, 'dan').flatMap(([, found]) => (found.chat === direct ? [found.title] : []))
  assert.deepEqual(titles, ['Nora Sandoval'])

  const reply = await school.sendRequest('theo', 'post-chat-message', {chatID: 'trip', title: 'Theo', message})
  assert.deepEqual(reply, {success: false, message: 'Only people in this chat can write to it.'})

  // Whether this person is notified if Nora writes to them in a direct chat.
  const isNotified = async (person: Person, chatFields: object = {}) => {
    const chatID = [uidOf('nora'), uidOf(person)].sort().join('-')
    const members = {[uidOf('nora')]: true, [uidOf(person)]: true}
    records.update({[inSchool(`chats/${chatID}`)]: {members, ...chatFields}, [entry(person, chatID)]: null})
    await sendMessage('nora', {chatID, notificationKey: chatID})
    return records.get(entry(person, chatID)) !== null
  }
  const button = (person: Person) => ({type: 'button_chat', recipient: uidOf(person)})
  records.update({
    [inSchool(`users/${uidOf('sam')}/privileges/PushNotifications`)]: true,
    [inSchool('content/allPortals/content/clubs/content/9')]: {content: [{body: [button('ivy')]}]},
    [inSchool('content/bannerMessage/buttonItem')]: button('lucia'),
  })
  // Sam sends a notification to this recipient. Returns the fields of a chat that replies to it.
  const replyToNotification = async (recipient: Person, chatEnabled: boolean) => {
    await school.sendRequest('sam', 'send-push-notification', {
      title: 'Bake?',
      chatEnabled,
      audience: {users: [uidOf(recipient)]},
    })
    const id = Object.keys(records.get(inSchool('notifications/all')) ?? {})
      .sort()
      .at(-1)
    // Nora can write this entry into her inbox herself. So it doesn't prove that she got the notification.
    records.update({[entry('nora', `${id}`)]: {title: 'Bake?', notificationDetails: `${id}`}})
    return {notification: `${id}`}
  }
  const earlierMessages = {thread: {1: {message, sender: uidOf('nora')}, 2: {message: 'Yes?', sender: uidOf('sam')}}}
  const outcomes: [recipient: string, isNotified: boolean, expected: boolean][] = [
    ['a teacher', await isNotified('marisol'), true],
    ['another parent', await isNotified('sam'), false],
    ['the sender of a notification', await isNotified('sam', await replyToNotification('nora', true)), true],
    ['… that can’t be answered', await isNotified('sam', await replyToNotification('nora', false)), false],
    ['… that Nora didn’t get', await isNotified('sam', await replyToNotification('dan', true)), false],
    ['somebody who has written here before', await isNotified('sam', earlierMessages), true],
    ['somebody with a chat button on a screen', await isNotified('ivy'), true],
    ['somebody with a chat button in the banner', await isNotified('lucia'), true],
    ['a third parent', await isNotified('dan'), false],
  ]
  for (const [recipient, actual, expected] of outcomes) assert.equal(actual, expected, recipient)
  // Parents may not write to each other. So in a group chat that Nora started, Lucía isn't notified of any message, not
  // even of a teacher's answer.
  const members = Object.fromEntries(['nora', 'dan', 'lucia', 'marisol'].map(name => [uidOf(name as Person), true]))
  records.update({[inSchool('chats/all')]: {members, thread: {1: {message, sender: uidOf('nora')}}}})
  await sendMessage('dan', {chatID: 'all', notificationKey: 'all'})
  await sendMessage('marisol', {chatID: 'all', notificationKey: 'all'})
  assert.deepEqual([records.get(entry('nora', 'all')) !== null, records.get(entry('lucia', 'all'))], [true, null])
  // The person who started this chat has left the app. So the permissions of each message's sender count instead, and
  // teachers may write to everybody.
  const old = {1: {message, sender: 'gone'}, 2: {message, sender: uidOf('nora')}}
  records.update({[inSchool('chats/class')]: {members, thread: old}})
  await sendMessage('marisol', {chatID: 'class', notificationKey: 'class'})
  assert.notEqual(records.get(entry('lucia', 'class')), null)
})

test('recipients get one notification of a chat message, even if its author closes the app immediately', async () => {
  const school = openSchool()
  const {records, context} = school
  const phones = {phone: {pushToken: 'phone', lastUsedAtTimestamp: context.now().toISOString()}}
  // Stores a message as the sender's app does. Returns a function that then sends the app's request to notify the
  // recipients.
  const storeMessage = (message: string) => {
    const time = String(context.now().getTime())
    records.update({[inSchool(`chats/trip/thread/${time}`)]: {message, sender: uidOf('nora'), timestamp: time}})
    return () => school.sendRequest('nora', 'post-chat-message', {chatID: 'trip', notificationKey: 'shared', message})
  }
  const pushedMessages = () => school.sent.flatMap(message => (message.kind === 'push' ? message.body : []))
  records.update({
    [inSchool('chats/trip')]: {members: {[uidOf('nora')]: true, [uidOf('theo')]: true}, notification: 'trip'},
    [inSchool('notifications/all/trip/title')]: 'The trip',
    [inSchool(`users/${uidOf('theo')}/devices`)]: phones,
    '/pushTokens/phone': {uid: uidOf('theo')},
  })

  const notifyFirst = storeMessage('One')
  sendMissingChatNotifications(context)
  assert.deepEqual(pushedMessages(), [])
  school.advanceTime(11_000)
  sendMissingChatNotifications(context)
  assert.deepEqual(pushedMessages(), ['One'])
  const entries = inbox(school, 'theo').filter(([, entry]) => entry.chat === 'trip')
  assert.deepEqual(
    entries.map(([, {title}]) => title),
    ['Nora Whitfield (Re: The trip)'],
  )

  school.advanceTime(5 * 3600_000)
  await notifyFirst()
  await storeMessage('Two')()
  school.advanceTime(11_000)
  sendMissingChatNotifications(context)
  assert.deepEqual(pushedMessages(), ['One', 'Two'])

  // Many messages from one person don't delay the messages of other people.
  for (const message of ['Three', 'Four']) {
    storeMessage(message)
    school.advanceTime(10)
  }
  const members = {[uidOf('marisol')]: true, [uidOf('theo')]: true}
  const thread = {[context.now().getTime()]: {message: 'Please come', sender: uidOf('marisol')}}
  records.update({[inSchool('chats/zebra')]: {members, thread}})
  school.advanceTime(11_000)
  sendMissingChatNotifications(context)
  assert.deepEqual(pushedMessages().slice(2), ['Three', 'Please come', 'Four'])
})

test('a scheduled notification that fails is reported to the people who can correct it', () => {
  const hour = 3600_000
  type School = ReturnType<typeof openSchool>
  const cases: [why: string, change: (school: School) => void, reason: RegExp, to: Person[], late?: number][] = [
    ['the server was down for days', () => {}, /server was down/, ['marisol', 'theo'], 48 * hour],
    [
      'its author has left',
      ({records}) => records.update({[inSchool(`users/${uidOf('theo')}`)]: null}),
      /has left this app/,
      ['marisol'],
    ],
    [
      'its author has lost the privilege',
      ({records}) => records.update({[inSchool(`users/${uidOf('theo')}/privileges`)]: null}),
      /^Theo Lindqvist may not send notifications/,
      ['marisol'],
    ],
    [
      'everybody whom it was for has left',
      ({records}) =>
        records.update({
          '/scheduledEvents/MapleHollowSchool/event/notification/audience': {users: [uidOf('nora')]},
          [inSchool(`users/${uidOf('nora')}`)]: null,
        }),
      /would reach nobody/,
      ['marisol', 'theo'],
    ],
    [
      'there are no credits',
      ({records}) => records.update({[inSchool('textsAndCalls/currentCredits')]: 0}),
      /not enough phone credits/,
      ['theo'],
    ],
  ]
  for (const [why, change, reason, expected, late = 0] of cases) {
    const school = openSchool()
    const {records, context} = school
    records.update({
      '/scheduledEvents/MapleHollowSchool': {
        event: {
          type: 'notification',
          timestamp: new Date(context.now().getTime() - late).toISOString(),
          schedulerUserID: uidOf('theo'),
          notification: {title: 'No school today', deliveryMethod: {textMessage: true}},
        },
      },
    })
    change(school)
    sendDueNotifications(context)
    sendDueNotifications(context)
    const notified = (Object.keys(accounts) as Person[]).filter(
      person => inbox(school, person).filter(([, {body}]) => reason.test(body ?? '')).length === 1,
    )
    assert.deepEqual(notified, expected, why)
    const failure = records.get('/scheduledEvents/MapleHollowSchool/event/failure')
    assert.equal(failure !== null, recipientsOf(school, 'No school today').length === 0, why)
  }
})

test('a welcome message to a creator who has left is dropped without a report to the admins', () => {
  const school = openSchool()
  const {records, context} = school
  const event = {
    type: 'notification',
    timestamp: context.now().toISOString(),
    schedulerUserID: platform.helpContactUserID.production,
    notification: {title: 'How is it going?', audience: {users: [uidOf('nora')]}},
  }
  records.update({'/scheduledEvents/MapleHollowSchool': {event}, [inSchool(`users/${uidOf('nora')}`)]: null})
  sendDueNotifications(context)
  assert.equal(records.get('/scheduledEvents/MapleHollowSchool'), null)
  assert.deepEqual(recipientsOf(school, 'Not sent: How is it going?'), [])
})

test('a scheduled notification can be replaced only by an admin who may change it', async () => {
  const school = openSchool()
  const {records} = school
  const [scheduled = ''] = Object.keys(records.get('/scheduledEvents/MapleHollowSchool') ?? {})
  const titles = () =>
    Object.values(
      read<Record<string, {notification: {title: string}}>>(records, '/scheduledEvents/MapleHollowSchool') ?? {},
    ).map(({notification}) => notification.title)
  const before = titles()
  const timestamp = new Date(school.context.now().getTime() + 60_000).toISOString()
  const audience = {accountTypes: ['parent'], groups: ['runningClub']}
  const change = (person: Person, title: string, eventID = scheduled) =>
    school.sendRequest(person, 'create-scheduled-notification', {
      timestamp,
      notification: {title, audience},
      replacedEventID: eventID,
    })

  assert.match(JSON.stringify(await change('priya', 'No')), /only change what you scheduled yourself/)
  assert.deepEqual(titles(), before)
  assert.deepEqual(await change('theo', 'Changed'), {success: true})
  assert.deepEqual(titles(), ['Changed'])

  // Marisol and Theo still see the first version, and change it. Only Theo succeeds, since he has replaced it himself.
  assert.match(JSON.stringify(await change('marisol', 'No')), /somebody else changed or deleted it/)
  assert.deepEqual(await change('theo', 'Corrected'), {success: true})
  assert.deepEqual(titles(), ['Corrected'])
})
