import {getConfig, setConfig} from '#/core/session'
import {build} from '#build/build'
import {setSelfAsAppCreator} from './newApps'

let mockUser = ''
jest.mock('./backend', () => ({}))
jest.mock('./signIn', () => ({getUserID: () => mockUser}))
jest.mock('./records', () => ({live: () => [], merge: async () => {}, updatePaths: async () => {}}))

test('an app counts as claimed once it has a creator, unless the creator is one of the staff', async () => {
  setConfig({appIsUnclaimed: true, searchBarEnabled: true})
  mockUser = build.superAdminUserIDs[0] ?? ''
  await setSelfAsAppCreator()
  expect(getConfig()?.appIsUnclaimed).toBe(true)

  mockUser = 'nora'
  await setSelfAsAppCreator()
  expect(getConfig()?.appIsUnclaimed).toBeUndefined()
  // New members get the home screen of the user in `userToTrack`.
  expect(getConfig()).toMatchObject({searchBarEnabled: true, defaultPortalsConfig: {userToTrack: 'nora'}})
})
