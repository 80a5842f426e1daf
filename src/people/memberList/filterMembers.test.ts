import type {ListedMember} from '#/core/records'
import {describeMembers, type Filters, filterMembers, noFilters, sortedEntries, sortMembers} from './filterMembers'

const people: ListedMember[] = [
  {uid: 'bo', firstName: 'Bo', lastName: 'Ek', email: 'bo@example.org', type: 'parent', groups: {choir: true}},
  {uid: 'ann', firstName: 'Ann', type: 'teacher', privileges: {Commerce: true}, createdAtTimestamp: '2026-03-01'},
  {uid: 'ada', firstName: 'Ada', type: 'parent', isInvitation: true, privileges: {ManageUsers: true}},
  {uid: 'cy', firstName: 'Cy', type: 'parent', createdAtTimestamp: 'some day'},
  {uid: 'di', firstName: 'Di', type: 'teacher', createdAtTimestamp: '2026-04-01'},
]
const entries = sortedEntries(people)
const uids = (entries: {uid: string}[]) => entries.map(({uid}) => uid).join()

test('sorts by name with invitations last, or by date with missing and invalid dates last', () => {
  expect(uids(entries)).toBe('ann,bo,cy,di,ada')
  expect(uids(sortMembers(entries, 'joined'))).toBe('di,ann,bo,ada,cy')
})

test('a hidden e-mail address is not searched', () => {
  expect(entries[1]?.searchableText).toBe('Bo Ek bo@example.org')
  expect(sortedEntries(people, true)[1]?.searchableText).toBe('Bo Ek ')
})

const types = {parent: 'Parent', teacher: 'Teacher', admin: 'Admin'}

test.each<[string, string, Partial<Filters>, {filteredUserIDs?: string[]; filteredUserIDsToExclude?: string[]}]>([
  ['ann,bo,cy,di,ada', 'total members', {}, {filteredUserIDs: [], filteredUserIDsToExclude: []}],
  ['bo,cy,ada', 'members with parent accounts', {accountType: 'parent'}, {}],
  ['ann', 'admin with a teacher account', {accountType: 'teacher', adminStatus: 'admin'}, {}],
  ['', 'members with admin accounts', {accountType: 'admin'}, {}],
  ['bo', 'member in the group "Choir"', {group: 'choir'}, {}],
  ['ada', 'invited admin', {invitationStatus: 'invited', adminStatus: 'admin'}, {}],
  ['bo,cy,di', 'current non-admins', {invitationStatus: 'current', adminStatus: 'non-admin'}, {}],
  ['bo', 'member', {}, {filteredUserIDs: ['ann', 'bo'], filteredUserIDsToExclude: ['ann']}],
])('describes "%s" as "%s"', (uidsLeft, phrase, selectedFilters, limits) => {
  const filters = {...noFilters, ...selectedFilters}
  const filtered = filterMembers(entries, filters, limits)
  expect(uids(filtered)).toBe(uidsLeft)
  const accountType = Object.entries(types).find(([key]) => key === filters.accountType)?.[1]
  expect(describeMembers(filtered.length, filters, limits, {accountType, group: 'Choir'})).toBe(phrase)
})

test('the description of filtered members has the right article, and ends with the screen’s own text', () => {
  const filters = {...noFilters, accountType: 'x1'}
  expect(describeMembers(1, filters, {}, {accountType: 'Admin', suffix: 'who came'})).toBe(
    'member with an admin account who came',
  )
})
