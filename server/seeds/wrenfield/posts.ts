/*
 * Expands a table of short rows into classroom posts, newest first. Each row gives its time as
 * school days before today plus a clock time, and its text holds tokens for people and lessons.
 * `postsOf` gets the records that these tokens point to, replaces the tokens by names for the HTML
 * version, and collects the ids of the mentioned children from the same text. Ids are given only
 * after sorting.
 */
import type {ClassroomPost} from '#/core/partnerRecords'
import type {EnrolledChild, Lesson, Person, Post} from '../../wrenfield/school.ts'
import {iso, onSchoolDay} from '../time.ts'
import {ducklings, herons, kingfishers, minnows} from './otterCreek.ts'

/** A post in a classroom. Its text has tokens for people and lessons, such as "[child_502]". */
type Row = [
  schoolDaysAgo: number,
  clock: string,
  authorID: number,
  classroomID: number,
  text: string,
  more?: Partial<ClassroomPost> & {photo?: string},
]

/**
 * The order of rows doesn't decide the order of the posts, but it does decide which of them lack
 * `author`. The numbers in tokens must match the ids in the lists given to `postsOf`.
 */
const rows: Row[] = [
  [
    0,
    '14:20',
    82,
    minnows,
    '[child_502] poured without spilling a drop in [lesson_3001]. Then he taught [child_504].',
    {photo: 'pouring'},
  ],
  [
    0,
    '11:40',
    84,
    herons,
    '[child_501] finished the [lesson_4003] and has questions about the last centimetre.',
    {photo: 'timeline'},
  ],
  [0, '10:15', 81, kingfishers, 'Birthday walk around the sun for [child_503]. Seven times, one candle, no hurry.'],
  [
    1,
    '13:50',
    82,
    minnows,
    'A quiet morning with the [lesson_3002]. [child_502], [child_513] and [child_514] built it twice.',
    {photo: 'tower'},
  ],
  // `staff_unprocessed`: the teachers haven't tagged the children in this photo yet.
  [1, '11:30', 81, kingfishers, '', {photo: 'creek', staff_unprocessed: true}],
  [
    1,
    '10:05',
    84,
    herons,
    '[child_501] and [child_524] shared out forty-one grapes in [lesson_4004]. The remainder was eaten.',
  ],
  [
    2,
    '14:10',
    82,
    minnows,
    '[child_502] was sad after the drop-off and found his way to the rabbit. All good by nine.',
    {private: true},
  ],
  [2, '11:20', 81, kingfishers, '[child_503] took a tulip apart with [user_84] in [lesson_4002].', {photo: 'flower'}],
  [2, '08:40', 85, ducklings, 'New boots by the door: please put names in them. We have eleven yellow pairs.'],
  [
    3,
    '13:15',
    82,
    minnows,
    '[child_502] traced “s” in the [lesson_3003] and heard it everywhere all day.',
    {photo: 'letters'},
  ],
  [3, '10:30', 82, ducklings, '[child_507] and [child_510] washed every table, also the clean ones. [lesson_3004]'],
  [4, '14:05', 84, herons, '[child_501] read to the Ducklings. They asked for the same page five times.'],
  [
    4,
    '11:10',
    81,
    kingfishers,
    '[child_503] walked the line with a full glass.',
    {photo: 'creek', private: true, staff_unprocessed: true},
  ],
  [
    5,
    '13:30',
    81,
    kingfishers,
    '[child_503] counted to a thousand with [lesson_4001], out loud. We were there.',
    {photo: 'beads'},
  ],
  [
    6,
    '10:35',
    82,
    minnows,
    '[child_502] and [child_505] saw two otters by the footbridge. Real ones!',
    {photo: 'creek'},
  ],
  [7, '12:50', 84, herons, 'The Herons wrote to the mayor about the bridge. [child_523] signed for everybody.'],
  [28, '14:30', 81, kingfishers, '[child_530] said goodbye today. There was cake.'],
]

/** The posts as the school service returns them. Their text comes twice: with tokens, and as HTML with links. */
export function postsOf({
  users,
  children,
  lessons,
}: {
  users: Person[]
  children: EnrolledChild[]
  lessons: Lesson[]
}): Post[] {
  // Works for users and children alike. An id that isn't in the list doesn't throw: it shows up as
  // "undefined undefined" in the HTML.
  const nameOf = (list: {id: number; first_name: string; last_name: string}[], id: number) => {
    const person = list.find(person => person.id === id)
    return `${person?.first_name} ${person?.last_name}`
  }
  const profileLink = (id: number) => `<a href="/users/${id}" class="profile-link">${nameOf(users, id)}</a>`
  // The captured digits are strings, while the records have numeric ids. Without `Number`, the
  // strict comparison would find nobody.
  const asHTML = (text: string) =>
    text
      .replace(/\[user_(\d+)\]/g, (_, id) => profileLink(Number(id)))
      .replace(/\[child_(\d+)\]/g, (_, id) => `<a href="/children/${id}">${nameOf(children, Number(id))}</a>`)
      .replace(/\[lesson_(\d+)\]/g, (_, id) => `<b>${lessons.find(lesson => lesson.id === Number(id))?.name}</b>`)

  // `photo` is taken out of the row here, so it ends up only in the two URLs. The first row gets
  // `child_ids` [502, 504]. A row with empty text gets an empty list, and a child mentioned twice
  // would be listed twice.
  const posts = rows.map(([days, clock, author_id, classroom_id, normalized_text, {photo, ...more} = {}], n) => ({
    date: iso(onSchoolDay(clock, days)),
    normalized_text,
    html: `<p>${asHTML(normalized_text)}</p><p>${profileLink(author_id)}</p>`,
    author_id,
    // Some posts lack the field `author`. Then only `html` contains the name.
    ...(n % 3 !== 2 && {author: profileLink(author_id)}),
    classroom_id,
    ...(photo && {photo_url: `lesson_pictures/${photo}.png`, large_photo_url: `lesson_pictures/${photo}.png`}),
    child_ids: [...normalized_text.matchAll(/\[child_(\d+)\]/g)].map(([, id]) => Number(id)),
    ...more,
  }))
  // Comparing the dates as text gives the order in time, as ISO dates in one format sort that way.
  // Posts with equal dates keep the order of their rows.
  const latestFirst = posts.toSorted((one, other) => other.date.localeCompare(one.date))
  // A later post gets a higher id: with 17 rows, the newest is 9018 and the oldest 9002. Adding a
  // row therefore changes the ids of newer posts.
  return latestFirst.map((post, n) => ({...post, id: 9001 + posts.length - n}))
}
