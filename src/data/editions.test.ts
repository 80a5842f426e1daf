import {build} from '#build/build'
import {compareVersions} from './editions'

jest.mock('./backend', () => ({}))
jest.mock('./records', () => ({}))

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

const editionBuild = {slug: 'rirurivi12', metaAppID: 'rirurivi12', webURL: 'https://schools.example.net'}
const singleAppBuild = {slug: 'maple', databaseAppID: 'maple', webURL: 'https://maple.example.net'}

test.each([
  ["from the platform's build, an app of an edition", {}, 'otters', 'k12.example.org'],
  ['from the build of an edition, an app of this edition', editionBuild, 'otters', 'schools.example.net'],
  ['from the build of a single app, this app', singleAppBuild, 'maple', 'maple.example.net'],
  ['from the build of a single app, another app', singleAppBuild, 'otters', 'k12.example.org'],
])('%s is shared by a link to the right site', async (_, settings, appID, site) => {
  jest.resetModules()
  jest.doMock('#build/build', () => ({build: {...build, ...settings}}))
  const read = async (path: string) => path === '/metaApps/rirurivi12/apps/otters'
  jest.doMock('./records', () => ({read}))
  const {fetchPrimaryMetaApp} = require('./editions') as typeof import('./editions')
  expect((await fetchPrimaryMetaApp(appID)).webLinkBase).toBe(site)
})
