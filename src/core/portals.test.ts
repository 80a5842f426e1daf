import {cleanPortalContent, filterPortals, hiddenScreenAccountTypeKey, isHiddenFromAll} from './portals'
import type {Portal} from './records'
import {setConfig, setUserType} from './session'

const portals: Portal[] = [
  {navName: 'open'},
  {navName: 'parents', allowedAccountTypes: {parent: true, staff: false}},
  {navName: 'hidden', allowedAccountTypes: {[hiddenScreenAccountTypeKey]: true}},
  {navName: 'feed', restrictedToFeedSubscribers: true},
]

test.each([
  ['security off', false, 'staff', undefined, ['open', 'parents', 'hidden', 'feed']],
  ['security off and a given type', false, 'staff', 'staff', ['open', 'parents', 'hidden']],
  ['a parent', true, 'parent', undefined, ['open', 'parents', 'feed']],
  ['a type set to false', true, 'staff', undefined, ['open', 'feed']],
  ['a given type instead of the own', true, 'staff', 'parent', ['open', 'parents']],
  ['an unknown type', true, '', undefined, ['open', 'parents', 'hidden', 'feed']],
])('visible screens for %s', (_, granularSecurityEnabled, userType, accountType, shown) => {
  setConfig({granularSecurityEnabled})
  setUserType(userType)
  expect(filterPortals(portals, accountType).map(({navName}) => navName)).toEqual(shown)
})

test('a screen is hidden from everybody only if it allows nothing but the hidden key', () => {
  expect(portals.filter(isHiddenFromAll).map(({navName}) => navName)).toEqual(['hidden'])
  expect(isHiddenFromAll({allowedAccountTypes: {[hiddenScreenAccountTypeKey]: true, staff: true}})).toBe(false)
})

test("fields that blocks have only in the editor aren't stored, and stay in the editor", () => {
  const block = {type: 'text', text: 'Hi', key: 'id-1', justCreated: true, dataSourceID: 'd'}
  const content = {title: 'News', content: [block]}
  expect(cleanPortalContent(content)).toEqual({title: 'News', content: [{type: 'text', text: 'Hi'}]})
  expect(content.content[0]).toBe(block)
  const page = {url: 'https://example.org'}
  expect(cleanPortalContent(page)).toBe(page)
})
