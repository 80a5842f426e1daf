import {accountTypeOfNobody, filterAllowedPortals, isHiddenFromAll, withoutEditorFields} from './portals'
import type {Portal} from './records'
import {setConfig, setUserType} from './session'

const portals: Portal[] = [
  {navName: 'open'},
  {navName: 'parents', allowedAccountTypes: {parent: true, teacher: false}},
  {navName: 'hidden', allowedAccountTypes: {[accountTypeOfNobody]: true}},
  {navName: 'feed', restrictedToFeedSubscribers: true},
]

// Account types restrict screens only in apps with the setting `granularSecurityEnabled`.
test.each([
  ['a teacher in an app without restrictions', false, 'teacher', undefined, ['open', 'parents', 'hidden', 'feed']],
  ['a new teacher in an app without restrictions', false, 'teacher', 'teacher', ['open', 'parents', 'hidden']],
  ['a parent', true, 'parent', undefined, ['open', 'parents', 'feed']],
  ['a teacher', true, 'teacher', undefined, ['open', 'feed']],
  ['a new parent, while a teacher is signed in', true, 'teacher', 'parent', ['open', 'parents']],
  ['a member of unknown type', true, '', undefined, ['open', 'parents', 'hidden', 'feed']],
])('visible screens for %s', (_, granularSecurityEnabled, userType, accountType, shown) => {
  setConfig({granularSecurityEnabled})
  setUserType(userType)
  expect(filterAllowedPortals(portals, accountType).map(({navName}) => navName)).toEqual(shown)
})

test('a screen with the key for hidden screens is hidden from everybody, unless it also allows an account type', () => {
  expect(portals.filter(isHiddenFromAll).map(({navName}) => navName)).toEqual(['hidden'])
  expect(isHiddenFromAll({allowedAccountTypes: {[accountTypeOfNobody]: true, teacher: true}})).toBe(false)
})

test("fields that blocks have only in the editor aren't stored, and stay in the editor", () => {
  const block = {type: 'text', text: 'Hi', key: 'id-1', justCreated: true, dataSourceID: 'd'}
  const content = {title: 'News', content: [block]}
  expect(withoutEditorFields(content)).toEqual({title: 'News', content: [{type: 'text', text: 'Hi'}]})
  expect(content.content[0]).toBe(block)
  const page = {url: 'https://example.org'}
  expect(withoutEditorFields(page)).toBe(page)
})
