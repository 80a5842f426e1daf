import {accountTypeOfNobody} from '#/core/portals'
import {setConfig, setUserType} from '#/core/session'
import {fetchAllActivityFeeds, fetchHiddenFeedNavNames} from './activityFeeds'

const mockStored: Record<string, unknown> = {}

jest.mock('./backend', () => ({}))
jest.mock('./signIn', () => ({getUserID: () => 'nora'}))
jest.mock('./records', () => ({
  live: () => [],
  read: async (path: string) => mockStored[path.replace('/apps/VANTILO/', '')] ?? null,
  readLast: async (path: string) => mockStored[path.replace('/apps/VANTILO/', '')] ?? null,
}))

const screen = (restrictedToFeedSubscribers?: true) => ({portalType: 'activityFeed', restrictedToFeedSubscribers})

beforeAll(() => {
  mockStored['content/allPortals/metadata/'] = {
    quiet: screen(),
    menu: {portalType: 'food'},
    board: screen(),
    // Closed chats: Nora has left one of them, and joined the other.
    left: screen(true),
    joined: screen(true),
    nameless: screen(),
  }
  for (const [name, timestamp] of Object.entries({
    quiet: null,
    board: '2027-03-01',
    left: '2027-03-02',
    joined: '2027-03-03',
  })) {
    mockStored[`content/allPortals/content/${name}`] = {activityFeed: `${name}Feed`, title: name}
    if (timestamp) mockStored[`activityFeeds/${name}Feed/posts`] = {post1: {timestamp}}
  }
  mockStored['activityFeeds/leftFeed/subscribers/nora'] = false
  mockStored['activityFeeds/joinedFeed/subscribers/nora'] = true
})

test.each([
  ['a member', {}, ['quiet', 'board', 'joined', 'nameless'], ['left']],
  ['the inbox', {sorted: true}, ['joined', 'board', 'quiet', 'nameless'], ['left']],
  [
    'an admin who may edit all screens',
    {showRestrictedFeeds: true},
    ['quiet', 'board', 'left', 'joined', 'nameless'],
    [],
  ],
])('the feeds for %s', async (_, options, visible, hidden) => {
  const {activityFeeds, hiddenActivityFeedPortals} = await fetchAllActivityFeeds(options)
  expect(activityFeeds.map(({portalID}) => portalID)).toEqual(visible)
  expect(hiddenActivityFeedPortals).toEqual(hidden)
})

test('lists the closed chats that the member is not in', async () => {
  expect(await fetchHiddenFeedNavNames()).toEqual(['left'])
})

test('feeds for other account types are listed only for their editors', async () => {
  const metadata = mockStored['content/allPortals/metadata/'] as object
  const faculty = {portalType: 'activityFeed', allowedAccountTypes: {faculty: true}}
  mockStored['content/allPortals/metadata/'] = {
    staffRoom: faculty,
    moderated: faculty,
    parents: {...faculty, allowedAccountTypes: {parent: true}},
    // Not on the home screen, but open to everybody who has a link to it.
    linked: {...faculty, allowedAccountTypes: {[accountTypeOfNobody]: true}},
  }
  mockStored['content/allPortals/admins/moderated/editors'] = {nora: true}
  const visibleFeeds = async () => (await fetchAllActivityFeeds()).activityFeeds.map(({portalID}) => portalID)
  setUserType('parent')
  setConfig({granularSecurityEnabled: true})
  expect(await visibleFeeds()).toEqual(['moderated', 'parents', 'linked'])
  // Without `granularSecurityEnabled`, feeds are visible to all account types.
  setConfig({})
  expect(await visibleFeeds()).toContain('staffRoom')
  mockStored['content/allPortals/metadata/'] = metadata
})

test('a feed is listed with its newest post and whether the member subscribes to it', async () => {
  const {activityFeeds} = await fetchAllActivityFeeds()
  const [quiet, , joined] = activityFeeds
  expect(quiet).toMatchObject({activityFeedID: 'quietFeed', userIsSubscribed: false, mostRecentPost: null})
  expect(joined).toMatchObject({userIsSubscribed: true, mostRecentPost: {postKey: 'post1', timestamp: '2027-03-03'}})
})
