/*
 * Runs the three-way merge of a screen's metadata over a table of access lists. Each row holds the
 * list both users began with, the one chosen here, the one another user stored meanwhile and the
 * one that must come out. A single test body wraps these lists in metadata, adds a name and
 * compares the whole result.
 */
import {hiddenScreenAccountTypeKey} from '#/core/portals'
import type {PortalMetadata} from '#/core/records'
import {joinListings} from './joinListings'

type Types = PortalMetadata['allowedAccountTypes']

const [teachers, parents] = [
  {faculty: true, parent: false},
  {faculty: false, parent: true},
]
const both = {faculty: true, parent: true}
/**
 * A hidden screen has no mergeable list, so a row with this value takes the whole choice made
 * here.
 */
const nobody = {[hiddenScreenAccountTypeKey]: true}

test.each<[string, shown: Types, mine: Types, theirs: Types, stored: Types]>([
  ['a screen restricted meanwhile stays so', null, null, teachers, teachers],
  ['one that was opened meanwhile stays open', teachers, teachers, null, null],
  ['what was chosen here holds', null, teachers, null, teachers],
  ['everybody, once that was chosen here', teachers, null, both, null],
  ['one hidden here is hidden', both, nobody, teachers, nobody],
  [
    'what each took away stays away',
    {...both, student: true},
    {...both, student: false},
    {...teachers, student: true},
    {...teachers, student: false},
  ],
  ['a type added here joins what others chose', teachers, both, {...teachers, student: true}, {...both, student: true}],
  ['where both together leave nobody, it is not everybody’s', both, teachers, parents, nobody],
])('%s', (_, ...listings) => {
  const [shown, mine, theirs, stored] = listings.map(allowedAccountTypes => ({allowedAccountTypes}))
  // Only the second version changes the name, so "Menu" must win even in rows where the access
  // comes from the third.
  const joined = joinListings({...shown, txtName: 'Lunch'}, {...mine, txtName: 'Menu'}, {...theirs, txtName: 'Lunch'})
  // `toEqual` tells null from a missing field: the merge fills in null although no input has this
  // field.
  expect(joined).toEqual({...stored, txtName: 'Menu', restrictedToFeedSubscribers: null})
})
