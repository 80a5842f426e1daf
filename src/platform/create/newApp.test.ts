/*
 * Checks the rules for a new app's answers and what becomes of them in the build request and the
 * creation log. Most cases start from one complete app, `chess`, and replace some of its fields.
 * Log entries are compared after a round trip through the form's submission URL, so their order
 * and encoding are covered too.
 */
import {getCommunityType} from '#/core/communityTypes'
import {dynamicFormSubmissionURL} from '#/core/googleForms'
import {appCreationLogForm, creationLog} from './creationLog'
import {
  countWords,
  emptyApp,
  isComplete,
  isTooShort,
  type NewApp,
  offeredAccountTypes,
  requestFor,
  sampleDomain,
} from './newApp'

/**
 * Its `userTypes` become the account types of `chess`, which therefore has some selected from the
 * start.
 */
const club = getCommunityType('clubTeam')
/**
 * Exactly the minimum of 10 words, so one word fewer would be too short.
 */
const tenWords = 'We meet on Mondays and play chess until nine thirty.'
/** As a visitor enters it in the platform's own build. Other builds ask fewer questions. */
const chess: NewApp = {
  ...emptyApp(club, '#5b59d6', true, false),
  name: ' Chess Club ',
  description: `${tenWords} `,
  source: 'A friend',
  branding: 'yes',
}

// Only spaces separate words, so a double space adds a word. "Zorbo" is a description for testers: it is accepted
// although it is too short, but only without a space after it.
test.each([
  ['', 0, true],
  ['two  words', 3, true],
  ['one\ntwo\nthree', 1, true],
  [` ${tenWords} `, 10, false],
  ['Zorbo', 1, false],
  ['Zorbo ', 1, true],
])('%j counts as %i words; too short: %s', (description, words, tooShort) => {
  // The empty description needs its own case in `countWords`: splitting an empty string at spaces
  // gives one part, so it would count as 1 instead of 0.
  expect([countWords(description), isTooShort(description)]).toEqual([words, tooShort])
})

// The first row changes nothing and proves that `chess` is complete, so each later row fails
// because of its own field alone. The nine account types are made-up keys, which is enough because
// `isComplete` only compares their number with the maximum of 8.
test.each<[string, Partial<NewApp>, boolean]>([
  ['everything', {}, true],
  ['no name', {name: ''}, false],
  ['a short description', {description: 'Chess'}, false],
  ['no source', {source: ''}, false],
  ['no answer about branding', {branding: null}, false],
  ['no account types', {accountTypes: []}, false],
  ['nine account types', {accountTypes: Array.from('123456789')}, false],
])('an app with %s can be built: %s', (_, fields, complete) => {
  expect(isComplete({...chess, ...fields})).toBe(complete)
})

test('the request and the log contain the answers, and the log marks questions that were not asked', () => {
  // The order of the spreads matters: `emptyApp` overwrites every answer of `chess`, and only then
  // are the name and account types filled in again. The color stays empty to test the fallback.
  const otherBuild = {...chess, ...emptyApp(club, '', false, false), name: 'Chess', accountTypes: ['visitor', 'member']}
  // `toMatchObject` ignores properties that aren't listed. The name and description lose the outer
  // spaces that `chess` has on purpose.
  expect(requestFor({...chess, website: 'chess.example.org'}, club, '#000000')).toMatchObject({
    name: 'Chess Club',
    description: tenWords,
    communityType: 'clubTeam',
    color: '#5b59d6',
    portals: null,
    extraMetadata: {website: 'chess.example.org', wantStandaloneApp: true},
  })
  expect(requestFor(otherBuild, club, '#000000')).toMatchObject({
    color: '#000000',
    source: '[did not ask]',
    userAccountTypes: [{key: 'visitor', title: 'Visitor', icon: 'person'}, {key: 'member'}],
    extraMetadata: {},
  })

  // Reads the answers back from the query of the submission URL, decoded and in the order of the
  // questions.
  const logged = (app: NewApp) => {
    const url = dynamicFormSubmissionURL(appCreationLogForm, creationLog('a1', app, 'clubTeam', '#000000'))
    return [...new URL(url).searchParams.values()]
  }
  // An optional website that was left blank is logged as an empty string, unlike a question that
  // wasn't asked.
  expect(logged(chess)).toEqual([
    ...['a1', 'Chess Club', 'clubTeam', tenWords, '#5b59d6', 'A friend', '[did not ask]'],
    ...['Yes, my app and logo need to be listed on the iOS and Android app stores', '', 'ios'],
  ])
  // Positions 4 to 8 are the color, source, reason for wanting an app, branding and website.
  expect(logged(otherBuild).slice(4, 9)).toEqual(['#000000', ...Array(4).fill('[did not ask]')])
})

test('account types that suit the community come first, and retired ones are left out', () => {
  // Within each of the two groups, the labels decide the order. That is why 'alum' can follow
  // 'visitor'.
  const keys = offeredAccountTypes(getCommunityType('company')).map(({key}) => key)
  expect(keys.slice(0, 5)).toEqual(['customer', 'employee', 'visitor', 'alum', 'attendee'])
  // Of 32 account types, 8 are retired.
  expect(keys).toHaveLength(24)
})

// Only spaces, commas and slashes are removed, so the apostrophe stays. Without a name, 'my' and
// the type's lower-case name take its place.
test('sample domains are made from the name, or from the type of community', () => {
  // These are only placeholders, so they needn't be valid domains.
  expect([sampleDomain("Jorek's Book Club", club), sampleDomain('', club)]).toEqual([
    "jorek'sbookclub.com",
    'myclubteam.com',
  ])
})
