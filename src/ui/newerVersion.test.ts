import {isOutdated} from './newerVersion'

jest.mock('#/data/backend', () => ({}))

test.each([
  ['2.3.9', '2.4', true],
  ['2.4.0', '2.4', false],
  ['2.4', '2.4', false],
  ['2.10', '2.9', false],
  ['2.9', '2.10', true],
  ['1.0.0', undefined, false],
  ['1.0.0', '', false],
])('version %s is outdated if %s is required: %s', (running, neededVersion, expected) => {
  expect(isOutdated('required', running, {version: {required: neededVersion}})).toBe(expected)
  expect(isOutdated('recommended', running, {version: {recommended: neededVersion}})).toBe(expected)
  expect(isOutdated('required', running, {}, neededVersion)).toBe(expected)
})

test('versions in the app store info take precedence over the one in an older record', () => {
  expect(isOutdated('required', '1.0', {version: {recommended: '9.0'}}, '9.0')).toBe(false)
})
