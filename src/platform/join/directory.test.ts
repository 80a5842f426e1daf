/*
 * Checks which apps a viewer sees, how they are divided into sections, and which apps are
 * suggested. The tests of visibility and sections share one small set of apps and vary the viewer,
 * the build or the suggestions. Expected lists are compared in order, so they check the sorting
 * too.
 */
import type {AppMetadata, MetaApp} from '#/core/records'
import {build} from '#build/build'
import {directoryRows, type Row, suggestedAppIDs, type Viewer, visibleApps} from './directory'

/**
 * Each app stands for a case: `odd` has an unknown type and lands in "Other", `lower` sorts after
 * "Open" because upper case comes first, and `draft` is neither public nor has a creator. Some
 * keys differ from the names, so mixing them up would fail.
 */
const allApps: Record<string, AppMetadata> = {
  open: {name: 'Open', public: true, communityType: 'town'},
  lower: {name: 'lower', public: true, communityType: 'town'},
  odd: {name: 'Odd', public: true, communityType: 'spaceship'},
  hidden: {name: 'Hidden', public: true, hideInVantilo: true},
  draft: {name: 'Draft'},
  mine: {name: 'Mine', creator: 'nora'},
  mineToo: {name: 'Mine too', creator: 'nora', public: true},
  FallowmereCollege: {name: 'Fallowmere', public: true, communityType: 'school'},
}
/**
 * Lists two unpublished apps as well, to show that being in the edition isn't enough: a visitor
 * sees only `open`. The reverse holds too, as members of `hidden` don't see it here.
 */
const edition: MetaApp = {apps: {open: true, draft: true, mine: true}}

// `slug` is the build. `lindenleaf` and `rirurivi12` are for schools. `davevarazarer` is for campuses: visitors see the
// campuses that they can choose, members see the apps of their own campus.

test.each<[string, Viewer, string]>([
  ['a visitor', {slug: 'vantilo', userID: undefined}, 'FallowmereCollege mineToo odd open lower'],
  ['the creator of an app', {slug: 'vantilo', userID: 'nora'}, 'FallowmereCollege mine mineToo odd open lower'],
  [
    'the device on which an app was created',
    {slug: 'vantilo', createdAppIDs: ['draft']},
    'draft FallowmereCollege mineToo odd open lower',
  ],
  [
    'a member of an unpublished app',
    {slug: 'vantilo', ownAppIDs: ['draft', 'hidden']},
    'draft FallowmereCollege hidden mineToo odd open lower',
  ],
  ['staff', {slug: 'vantilo', isStaff: true}, 'draft FallowmereCollege hidden mine mineToo odd open lower'],
  ['another build', {slug: 'maple'}, 'FallowmereCollege hidden mineToo odd open lower'],
  ['an edition', {slug: 'lindenleaf', metaApp: edition}, 'open'],
  ['a member in an edition', {slug: 'lindenleaf', metaApp: edition, ownAppIDs: ['draft', 'hidden']}, 'draft open'],
  ['staff of an edition', {slug: 'lindenleaf', metaApp: edition, isStaff: true}, 'draft mine open'],
  ['a campus visitor', {slug: 'davevarazarer', metaApp: edition}, 'FallowmereCollege'],
  ['a campus member', {slug: 'davevarazarer', metaApp: edition, isSignedIn: true}, 'open'],
])('the apps that are listed for %s', (_, viewer, keys) => {
  expect(visibleApps(allApps, viewer).map(({key}) => key)).toEqual(keys.split(' '))
})

/**
 * Prefers the replaced name, so that the mark of unpublished apps is checked as well.
 */
const rowText = (row: Row) => ('app' in row ? (row.name ?? row.app.name) : `# ${row.heading}`)

test('every app is listed once, in the first section that fits', () => {
  // As staff and as creator, this viewer sees all eight apps.
  const apps = visibleApps(allApps, {slug: 'vantilo', userID: 'nora', isStaff: true})
  const rows = (slug: string, suggested: string[]) => directoryRows(apps, slug, suggested).map(rowText)
  // Suggestions keep their given order, and the unknown `gone` is dropped. "Mine" is suggested, so
  // it's missing from "Apps You Made".
  expect(rows('vantilo', ['odd', 'gone', 'mine'])).toEqual([
    ...['# Suggested Apps', 'Odd', 'Mine'],
    ...['# Apps You Made', 'Mine too'],
    ...['# School/college/university', 'Fallowmere'],
    ...['# Town/city', 'Open', 'lower'],
    ...['# Other', 'Hidden'],
    ...['# Unpublished Apps (only visible by superadmins)', '🕶 Draft'],
  ])
  // A member's unpublished app is sorted by type like a public one, without the mark.
  const ownApps = visibleApps(allApps, {slug: 'vantilo', ownAppIDs: ['draft']})
  expect(directoryRows(ownApps, 'vantilo', []).map(rowText).slice(-4)).toEqual(['# Other', 'Draft', 'Mine too', 'Odd'])
  // Public apps come first here, although "Mine" precedes "Mine too" by name.
  expect(rows('vantilo', []).slice(0, 3)).toEqual(['# Apps You Made', 'Mine too', 'Mine'])
  expect(rows('lindenleaf', ['open', 'gone']).slice(0, 4)).toEqual(['# Resources', 'Open', '# Schools', 'Draft'])
  // Without apps, the school builds must not show their two headings, which otherwise appear even
  // above empty sections.
  expect(directoryRows([], 'lindenleaf', ['open'])).toEqual([])
  // This build has no sections, so the suggestion has no effect and the order stays.
  expect(rows('rirurivi12', ['open'])).toEqual(apps.map(({name}) => name))
})

test('the apps that a user has joined decide which others are suggested', () => {
  const [firstRule, secondRule] = build.suggestedToMembers
  // If several rules match, the first one in the settings applies.
  const bothApps = [secondRule?.of ?? '', firstRule?.of ?? '']
  // The first list names the joined apps in reverse order of the rules, so their own order can't
  // decide. The second contains only the app of the second rule, and the empty one gets the
  // general suggestions.
  expect([bothApps, bothApps.slice(0, 1), []].map(joined => suggestedAppIDs('vantilo', joined))).toEqual([
    firstRule?.apps,
    secondRule?.apps,
    build.suggestedApps,
  ])
})
