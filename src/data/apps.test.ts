import {getConfig, setConfig} from '#/core/session'
import {build} from '#build/build'
import {compareVersions, setSelfAsAppCreator} from './apps'

let mockUser = ''
jest.mock('./backend', () => ({}))
jest.mock('./signIn', () => ({getUserID: () => mockUser}))
jest.mock('./records', () => ({live: () => [], merge: async () => {}, together: async () => {}}))

test.each([
  ['1.2', '1.2', true],
  ['1.10', '1.9', true],
  ['1.2', '1.2.1', false],
  ['1.2.1', '1.2', true],
  ['1.2', '1.2.0', true],
  ['1.2.x', '1.2.5', true],
  ['2', '1.9.9', true],
])('version %s is at least %s: %s', (a, b, expected) => {
  expect(compareVersions(a, b)).toBe(expected)
})

test('an app that found its owner is offered to nobody else; staff keep it on offer', async () => {
  setConfig({appIsUnclaimed: true, searchBarEnabled: true})
  mockUser = build.superAdminUserIDs[0] ?? ''
  await setSelfAsAppCreator()
  expect(getConfig()?.appIsUnclaimed).toBe(true)

  mockUser = 'nora'
  await setSelfAsAppCreator()
  expect(getConfig()?.appIsUnclaimed).toBeUndefined()
  expect(getConfig()).toMatchObject({searchBarEnabled: true, defaultPortalsConfig: {userToTrack: 'nora'}})
})
