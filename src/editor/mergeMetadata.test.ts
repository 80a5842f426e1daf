/*
 * Checks how changes by two users to the same screen are combined, above all who may see it. The
 * rows list the allowed account types before the changes, after this user's, after the other
 * user's and after the merge. The name is changed by this user alone in every row, which shows
 * that access and the other fields are merged independently.
 */
import {accountTypeOfNobody} from '#/core/portals'
import type {PortalMetadata} from '#/core/records'
import {mergeMetadata} from './mergeMetadata'

type Types = PortalMetadata['allowedAccountTypes']

const [teachers, parents] = [
  {faculty: true, parent: false},
  {faculty: false, parent: true},
]
const both = {faculty: true, parent: true}
const nobody = {[accountTypeOfNobody]: true}

// In the last row, this user turns `parent` off and the other turns `faculty` off. Merged by type,
// both are false, so the expected value is the hidden marker instead of a list without any true
// value.
test.each<[string, before: Types, mine: Types, theirs: Types, expected: Types]>([
  ['keeps a restriction by another user', null, null, teachers, teachers],
  ['keeps the removal of a restriction by another user', teachers, teachers, null, null],
  ['applies this user’s restriction', null, teachers, null, teachers],
  ['applies this user’s removal of a restriction', teachers, null, both, null],
  ['hides a screen that this user has hidden', both, nobody, teachers, nobody],
  [
    'removes the account types that either user has removed',
    {...both, student: true},
    {...both, student: false},
    {...teachers, student: true},
    {...teachers, student: false},
  ],
  [
    'adds this user’s account type to those of the other user',
    teachers,
    both,
    {...teachers, student: true},
    {...both, student: true},
  ],
  ['hides the screen if both changes together leave no account type', both, teachers, parents, nobody],
])('%s', (_, ...versions) => {
  const [before, mine, theirs, expected] = versions.map(allowedAccountTypes => ({allowedAccountTypes}))
  const merged = mergeMetadata({...before, txtName: 'Lunch'}, {...mine, txtName: 'Menu'}, {...theirs, txtName: 'Lunch'})
  // The inputs leave out `restrictedToFeedSubscribers`, but the merged access always carries it,
  // as null if unset.
  expect(merged).toEqual({...expected, txtName: 'Menu', restrictedToFeedSubscribers: null})
})
