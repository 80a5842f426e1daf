/*
 * Builds the demo records of one school: its classrooms, its adults and its children. The children
 * start as a table of short rows, which are expanded once, when the module loads. That step also
 * creates a parent for each row that names none, so `otherParents` fills up while `children` is
 * being made, and `users` has to be put together after it. The ids of children and generated
 * parents follow from their position, and the seeds of posts and reports refer to children by
 * these numbers. Dates are counted from the day of loading, apart from one fixed birth date.
 */
import type {Child, Classroom} from '#/core/partnerRecords'
import type {EnrolledChild, Person} from '../../wrenfield/school.ts'
import {type Person as AccountName, accounts} from '../people.ts'
import {dayAhead, daysAgo, localDay} from '../time.ts'

// Employees, families and children of Otter Creek Elementary.

export const schoolID = 4207
/** The id of the current school year. */
export const thisSession = 32
/**
 * Replaces `thisSession` in the `session_ids` of children who attended only in the previous year.
 */
const lastSession = 31

/**
 * Child rows and posts refer to rooms by these constants, so a room's name can change in
 * `classrooms` alone.
 */
export const ducklings = 11
export const minnows = 12
export const kingfishers = 13
export const herons = 14

/**
 * The optional fields differ on purpose of coverage: Ducklings have no lesson set, Herons have no
 * level, and Kingfishers and Herons share set 72. So a lesson set doesn't identify a single room.
 */
export const classrooms: Classroom[] = [
  {id: ducklings, name: 'Ducklings', level: 'Toddler'},
  {id: minnows, name: 'Minnows', level: 'Primary', lesson_set_id: 71},
  {id: kingfishers, name: 'Kingfishers', level: 'Lower Elementary', lesson_set_id: 72},
  {id: herons, name: 'Herons', lesson_set_id: 72},
]

/** A person of the school who also has one of the demo's main accounts. */
const withAccount = (id: number, person: AccountName, roles: string[], more: Partial<Person> = {}): Person => {
  // Name and e-mail address come from the account, so that the school's record of a person can't
  // drift from it.
  const {email, firstName, lastName} = accounts[person]
  // `more` is spread last, so a field given there wins over the ones before it.
  return {id, first_name: firstName, last_name: lastName, email, roles, ...more}
}

/**
 * Id 83 is skipped here because `grandfather` has it. Posts name their authors by these ids.
 */
const employees: Person[] = [
  withAccount(81, 'priya', ['teacher', 'admin'], {photo: 'people/priya.png'}),
  {
    id: 82,
    first_name: 'Hana',
    last_name: 'Sato',
    email: 'hana@example.org',
    phoneNumber: '555-010-0192',
    roles: ['teacher'],
    photo: 'people/hana.png',
  },
  {id: 84, first_name: 'Tomasz', last_name: 'Wilk', email: 'tomasz@example.org', roles: ['teacher']},
  {id: 85, first_name: 'Oona', last_name: 'Reyes', email: 'oona@example.org', roles: ['admin', 'billing_manager']},
]

// No account type of the app is linked with his role. So he has to choose one when he joins.
const grandfather: Person = {
  id: 83,
  first_name: 'Milo',
  last_name: 'Brandt',
  email: 'milo@example.org',
  roles: ['family_member'],
}

/**
 * These parents have names of their own because `rows` needs their ids. They must be declared
 * before it.
 */
const nora = withAccount(101, 'nora', ['parent'], {phoneNumber: '555-010-0117', photo: 'people/nora.png'})
const sam = withAccount(103, 'sam', ['parent'])
const lucia = withAccount(104, 'lucia', ['parent'])
/**
 * Second parent of Ivy and Jonah. His record is written out, as it isn't built from `accounts`.
 */
const reid: Person = {id: 102, first_name: 'Reid', last_name: 'Whitfield', email: 'reid@example.org', roles: ['parent']}

/** The birth date of a child who reaches this age in that number of days. */
function birthDate(age: number, inDays: number) {
  // The minus sign turns "days ago" into "days ahead". On 10 March 2025, `birthDate(7, 0)` gives
  // 10 March 2018, and `birthDate(5, -1)` gives 9 March 2020: that child turned five yesterday.
  const birthday = daysAgo(-inDays)
  // If the birthday falls on 29 February and the birth year has no such day, `Date` moves it to 1
  // March.
  return localDay(new Date(birthday.getFullYear() - age, birthday.getMonth(), birthday.getDate()))
}

/**
 * `room` becomes the only entry of `classroom_ids`, unless `more` has its own list.
 */
type Row = [first: string, last: string, room: number, birthDate: string, gender: string, more?: Partial<EnrolledChild>]

/**
 * The position of a row decides the child's id: Ivy is 501, Jonah 502, Rosa 530. Add new children
 * at the end, since a row inserted earlier shifts the ids after it, and posts and reports would
 * then speak of the wrong children.
 */
const rows: Row[] = [
  [
    'Ivy',
    'Whitfield',
    herons,
    birthDate(9, 61),
    'F',
    {
      parent_ids: [nora.id, reid.id],
      profile_photo: 'people/ivy.png',
      program: 'Full Day',
      grade: '3',
      student_id: 'OC-0931',
      hours_string: '8:30 AM to 3:00 PM',
      ethnicity: ['White', 'Asian'],
      household_income: 'medium',
      dominant_language: 'English',
      notes: 'Reads under the table when it gets loud. We let her.',
    },
  ],
  [
    'Jonah',
    'Whitfield',
    minnows,
    birthDate(5, 12),
    'M',
    {
      parent_ids: [nora.id, reid.id],
      profile_photo: 'people/jonah.png',
      program: 'Extended Care',
      student_id: 'OC-1204',
      hours_string: '8:00 AM to 5:00 PM, every day of the week',
      household_income: 'medium',
      dominant_language: 'English',
      allergies: 'Peanuts. His pen is in the office, second drawer.',
    },
  ],
  [
    'Tess',
    'Novak',
    kingfishers,
    birthDate(7, 0),
    'X',
    {
      parent_ids: [sam.id],
      profile_photo: 'people/tess.png',
      program: 'Full Day',
      grade: '1',
      student_id: 'OC-1077',
      dominant_language: 'Czech',
      allergies: 'Bee stings',
    },
  ],
  ['Alba', 'Ferrer', minnows, birthDate(4, 1), 'F', {parent_ids: [lucia.id]}],
  ['Amina', 'Diallo', minnows, birthDate(5, -1), 'F', {profile_photo: 'people/amina.png'}],
  ['Leo', 'Sandoval', kingfishers, '2020-02-29', 'M'],
  ['Freya', 'Lund', ducklings, birthDate(3, -9), 'F'],
  ['Kofi', 'Mensah', ducklings, birthDate(2, 33), 'M', {allergies: 'Cow’s milk'}],
  ['Wren', 'Castellanos', ducklings, birthDate(2, 140), 'Q'],
  ['Yuki', 'Tanabe', ducklings, birthDate(3, 75), 'F', {profile_photo: 'people/yuki.png'}],
  ['Bram', 'de Vries', ducklings, birthDate(2, 210), 'M'],
  ['Zola', 'Ndlovu', ducklings, birthDate(1, 25), 'F'],
  ['Mateo', 'Ibarra', minnows, birthDate(5, 95), 'M'],
  ['Mateo', 'Ibarra-Quinn', minnows, birthDate(4, 180), 'M'],
  ['Saoirse', 'Doyle', minnows, birthDate(6, 20), 'F'],
  ['Emil', 'Haugen', minnows, birthDate(5, 250), 'M', {profile_photo: 'people/emil.png'}],
  ['Priscilla-Anneliese', 'Featherstonehaugh', minnows, birthDate(4, 300), 'F'],
  ['Noor', 'Rahimi', kingfishers, birthDate(8, 48), 'F'],
  ['Abel', 'Brandt', kingfishers, birthDate(7, 122), 'M', {parent_ids: [grandfather.id]}],
  ['Ines', 'Carvalho', kingfishers, birthDate(8, 160), 'F', {profile_photo: 'people/ines.png'}],
  ['Tariq', 'Aziz', kingfishers, birthDate(7, 199), 'M'],
  ['Lotte', 'Meier', kingfishers, birthDate(8, 270), 'F'],
  ['August', 'Lindgren', herons, birthDate(10, 5), 'M'],
  ['Mei', 'Huang', herons, birthDate(9, 110), 'F', {allergies: 'Shellfish, tree nuts'}],
  ['Dario', 'Conti', herons, birthDate(10, 230), 'M'],
  ['Elif', 'Kaya', herons, birthDate(9, 320), 'F', {classroom_ids: [herons, kingfishers]}],
  ['Obi', 'Eze', herons, birthDate(10, 345), 'M'],
  // Children who haven't started yet or have left.
  ['Pia', 'Moreau', ducklings, birthDate(2, 15), 'F', {first_day: dayAhead(18)}],
  ['Theodore', 'Blum', minnows, birthDate(4, 66), 'M', {first_day: dayAhead(45), session_ids: []}],
  [
    'Rosa',
    'Delgado',
    kingfishers,
    birthDate(8, 88),
    'F',
    {
      last_day: dayAhead(-40),
      exit_reason: 'relocated',
      exit_notes: 'Moved to the coast. Promised to send a shell for the nature table.',
    },
  ],
  ['Finn', 'Gallagher', herons, birthDate(11, 130), 'M', {last_day: dayAhead(-200), session_ids: [lastSession]}],
  [
    'Anouk',
    'Petit',
    herons,
    birthDate(11, 240),
    'F',
    {last_day: dayAhead(-205), exit_reason: 'graduated', session_ids: [lastSession]},
  ],
  // Attended the school only in the previous school year, but has no `last_day`.
  ['Jasper', 'Nowak', kingfishers, birthDate(9, 170), 'M', {session_ids: [lastSession]}],
]

/**
 * After 22 generated parents the names start again from "Alex".
 */
const firstNames = [
  ...['Alex', 'Marta', 'Jules', 'Imani', 'Peter', 'Noemi', 'Ravi', 'Clara', 'Hugo', 'Dina', 'Niamh'],
  ...['Tor', 'Anselm', 'Laleh', 'Rui', 'Samira', 'Jonas', 'Astrid', 'Lin', 'Paola', 'Emre', 'Chidi'],
]

/** Generated parents for the children without `parent_ids` in `rows`. */
const otherParents: Person[] = []
/**
 * Gives the new parent the child's last name and returns a list that fits `parent_ids`. Both id
 * and first name depend on the current length of `otherParents`, so they have to be read before
 * the push. The first call, for Diallo, makes Alex Diallo with id 110.
 */
function addParent(lastName: string): number[] {
  const id = 110 + otherParents.length
  const first_name = firstNames[otherParents.length % firstNames.length] ?? ''
  const email = `${first_name}.${lastName.replace(/\W/g, '')}@example.org`.toLowerCase()
  otherParents.push({id, first_name, last_name: lastName, email, roles: ['parent']})
  return [id]
}

export const children: EnrolledChild[] = rows.map(([first_name, last_name, room, birth_date, gender, more], n) => {
  // Start dates are spread out by 17 days per row: the first child started 150 days ago, the
  // second 167.
  const base: Child = {id: 501 + n, birth_date, gender, classroom_ids: [room], first_day: dayAhead(-150 - n * 17)}
  const parent_ids = more?.parent_ids ?? addParent(last_name)
  // The order matters: `more` replaces defaults such as `session_ids` and `first_day`, and an
  // empty `session_ids` there stays empty. `parent_ids` comes last, with the list chosen above.
  return {...base, first_name, last_name, session_ids: [thisSession], ...more, parent_ids}
})

/**
 * The spread copies `otherParents` as it is now. Above `children`, it would still be empty.
 */
export const users: Person[] = [...employees, grandfather, nora, reid, sam, lucia, ...otherParents]
