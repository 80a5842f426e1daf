/*
 * Checks when an update is due and where its store link comes from.
 */
import {requiredUpdate} from './requiredUpdate'

jest.mock('#/data/backend', () => ({}))

// Version parts compare as numbers: 2.10 is newer than 2.9.
test.each([
  ['2.3.9', '2.4', true],
  ['2.4.0', '2.4', false],
  ['2.4', '2.4', false],
  ['2.10', '2.9', false],
  ['2.9', '2.10', true],
  ['1.0.0', undefined, false],
  ['1.0.0', '', false],
])('version %s where %s is required: an update is due: %s', (running, required, isDue) => {
  expect(requiredUpdate(running, {version: {required}}) !== null).toBe(isDue)
  expect(requiredUpdate(running, {}, required) !== null).toBe(isDue)
})

test('versions in the store record end the older place, and its links the build’s own', () => {
  expect(requiredUpdate('1.0', {version: {}}, '9.0')).toBeNull()
  // `toEqual` ignores undefined properties, so `{}` means no Android link, without falling back to
  // the build's.
  expect(requiredUpdate('1.0', {version: {required: '2.0'}, appLinks: {ios: 'https://ios'}})).toEqual({})
  expect(requiredUpdate('1.0', {}, '2.0')?.storeLink).toMatch(/^https:/)
})
