import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {UserNotification} from '#/core/records'
import {read} from '../records.ts'
import {accounts, type Person, uidOf} from '../seeds/people.ts'
import {inSchool, openSchool} from './testSchool.ts'

const board = {activityFeedID: 'schoolBoard', portalID: 'board'}

test('posts notify the feed’s other subscribers, and comments notify earlier writers in the thread', async () => {
  const {sendRequest, records} = openSchool()
  // The titles of everybody's notifications about this feed. Clears the inboxes.
  const takeNotifications = () => {
    const titlesByPerson: Record<string, string[]> = {}
    for (const person of Object.keys(accounts) as Person[]) {
      const inbox = read<Record<string, UserNotification & {portalID?: string}>>(
        records,
        inSchool(`users/${uidOf(person)}/notifications/all`),
      )
      const titles = Object.values(inbox ?? {}).flatMap(({portalID, title = ''}) =>
        portalID === 'board' ? [title] : [],
      )
      if (titles.length > 0) titlesByPerson[person] = titles
    }
    records.update(
      Object.fromEntries(
        Object.keys(titlesByPerson).map(person => [inSchool(`users/${uidOf(person as Person)}/notifications`), null]),
      ),
    )
    return titlesByPerson
  }

  assert.deepEqual(
    await sendRequest('nora', 'post-activity-feed-post', {...board, post: {message: 'Snow!', links: []}}),
    {
      success: true,
    },
  )
  const title = 'Nora Whitfield posted a new message'
  assert.deepEqual(takeNotifications(), {
    marisol: [title],
    theo: [title],
    priya: [title],
    dan: [title],
    lucia: [title],
    ivy: [title],
  })

  const posts =
    read<Record<string, {message: string; userID: string}>>(records, inSchool('activityFeeds/schoolBoard/posts')) ?? {}
  const [postID = '', post] = Object.entries(posts).at(-1) ?? []
  assert.deepEqual([post?.message, post?.userID], ['Snow!', uidOf('nora')])
  const comment = (person: Person) =>
    sendRequest(person, 'post-activity-feed-comment', {
      ...board,
      postID,
      comment: {message: 'Hooray', userID: 'somebody else'},
    })
  await comment('dan')
  assert.deepEqual(takeNotifications(), {nora: ['Dan Okafor replied to your post']})
  await comment('ivy')
  assert.deepEqual(takeNotifications(), {
    nora: ['Ivy Whitfield replied to your post'],
    dan: ["Ivy Whitfield replied to a thread you're in"],
  })

  // Deleting a post removes its entries from all inboxes, and no others.
  await comment('sam')
  await sendRequest('nora', 'post-activity-feed-post', {...board, post: {message: 'It stays', links: []}})
  await sendRequest('theo', 'delete-activity-feed-post', {activityFeedID: 'schoolBoard', postID})
  assert.deepEqual(Object.values(takeNotifications()), Array(6).fill([title]))
})

test('a member who has left a closed chat gets no notifications of replies', async () => {
  const {sendRequest, records} = openSchool()
  const chat = {activityFeedID: 'parentsChat', portalID: 'parents'}
  const posts = inSchool('activityFeeds/parentsChat/posts')
  records.update({
    [`${posts}/boots`]: {userID: uidOf('dan'), message: 'Boots?', comments: {1: {userID: uidOf('lucia')}}},
    [inSchool(`activityFeeds/parentsChat/subscribers/${uidOf('dan')}`)]: null,
  })
  await sendRequest('sam', 'post-activity-feed-comment', {...chat, postID: 'boots', comment: {message: 'Between us'}})
  const isNotified = (person: Person) =>
    JSON.stringify(records.get(inSchool(`users/${uidOf(person)}/notifications/all`))).includes('Between us')
  assert.deepEqual([isNotified('dan'), isNotified('lucia')], [false, true])
})

test('a feed for some account types notifies only these, and the editors of its screen', async () => {
  const {sendRequest, records, sent} = openSchool()
  const allowedTypesPath = inSchool('content/allPortals/metadata/board/allowedAccountTypes')
  /** Limits the feed to these account types. Returns who is then notified of a post or a comment. */
  const notifiedFor = async (types: Record<string, boolean>) => {
    records.update({[allowedTypesPath]: types})
    const message = `For ${Object.keys(types)}`
    await sendRequest('priya', 'post-activity-feed-post', {...board, post: {message}})
    const [postID = ''] = Object.keys(records.get(inSchool('activityFeeds/schoolBoard/posts')) ?? {}).slice(-1)
    await sendRequest('priya', 'post-activity-feed-comment', {...board, postID, comment: {message}})
    const pushRecipients = new Set(sent.splice(0).flatMap(push => (push.kind === 'push' ? [push.uid] : [])))
    return (Object.keys(accounts) as Person[]).filter(person => {
      const inbox = records.get(inSchool(`users/${uidOf(person)}/notifications/all`))
      assert.ok(!pushRecipients.has(uidOf(person)) || JSON.stringify(inbox).includes(message), person)
      return JSON.stringify(inbox).includes(message)
    })
  }
  records.update({[inSchool(`content/allPortals/admins/board/editors/${uidOf('dan')}`)]: true})
  assert.deepEqual(await notifiedFor({faculty: true}), ['marisol', 'theo', 'dan'])
  // People who found a hidden feed by a link still get its notifications.
  const all = await notifiedFor({ThisScreenIsHiddenFromAllAccountTypes: true})
  assert.deepEqual(all, ['marisol', 'theo', 'nora', 'dan', 'lucia', 'ivy'])
})

test('posting can be limited to some account types, and a request can’t avoid that by naming another screen', async () => {
  const {sendRequest, records} = openSchool()
  records.update({[inSchool('content/allPortals/content/board/accountTypesAllowedToPost')]: {faculty: true}})
  const write = async (person: Person, portalID: string) => {
    const reply = await sendRequest(person, 'post-activity-feed-post', {...board, portalID, post: {message: 'Hi'}})
    return (reply as {success: boolean}).success
  }
  assert.deepEqual(
    [await write('priya', 'board'), await write('nora', 'board'), await write('nora', 'parents')],
    [true, false, false],
  )

  const answer = async () => {
    const [postID] = Object.keys(records.get(inSchool('activityFeeds/schoolBoard/posts')) ?? {})
    const reply = await sendRequest('nora', 'post-activity-feed-comment', {...board, postID, comment: {message: 'Hi'}})
    return (reply as {success: boolean}).success
  }
  assert.equal(await answer(), true)
  records.update({[inSchool('content/allPortals/content/board/disableComments')]: true})
  assert.equal(await answer(), false)
})

test('a long post is cut off in its push messages, since push services refuse long ones', async () => {
  const {sendRequest, records, sent} = openSchool()
  records.update({
    [inSchool(`users/${uidOf('theo')}/devices/phone`)]: {pushToken: 'phone'},
    '/pushTokens/phone': {uid: uidOf('theo'), at: Date.now()},
  })
  await sendRequest('nora', 'post-activity-feed-post', {...board, post: {message: 'Snow! '.repeat(1000), links: []}})
  assert.deepEqual(
    sent.flatMap(message => (message.kind === 'push' ? message.body.length : [])),
    [1000],
  )
})
