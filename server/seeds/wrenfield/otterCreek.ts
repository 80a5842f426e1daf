import type {Child, Classroom} from '#/core/partnerRecords'
import type {Enrolled, Person} from '../../wrenfield/school.ts'
import {accounts, type Person as Named} from '../people.ts'
import {daysAgo, localDay} from '../time.ts'

// Staff, families and children of Otter Creek Elementary.

export const schoolID = 4207
export const thisSession = 32
const lastSession = 31

export const ducklings = 11
export const minnows = 12
export const kingfishers = 13
export const herons = 14

export const classrooms: Classroom[] = [
  {id: ducklings, name: 'Ducklings', level: 'Toddler'},
  {id: minnows, name: 'Minnows', level: 'Primary', lesson_set_id: 71},
  {id: kingfishers, name: 'Kingfishers', level: 'Lower Elementary', lesson_set_id: 72},
  {id: herons, name: 'Herons', lesson_set_id: 72},
]

/** A person who also has an account on the platform. */
const known = (id: number, person: Named, roles: string[], more: Partial<Person> = {}): Person => {
  const {email, firstName, lastName} = accounts[person]
  return {id, first_name: firstName, last_name: lastName, email, roles, ...more}
}

const staff: Person[] = [
  known(81, 'priya', ['teacher', 'admin'], {photo: 'people/priya.png'}),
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

// The app has no account type for grandparents.
const grandfather: Person = {
  id: 83,
  first_name: 'Milo',
  last_name: 'Brandt',
  email: 'milo@example.org',
  roles: ['family_member'],
}

const nora = known(101, 'nora', ['parent'], {phoneNumber: '555-010-0117', photo: 'people/nora.png'})
const sam = known(103, 'sam', ['parent'])
const lucia = known(104, 'lucia', ['parent'])
const reid: Person = {id: 102, first_name: 'Reid', last_name: 'Whitfield', email: 'reid@example.org', roles: ['parent']}

/** A birth date, given the next age and the number of days until that birthday. */
function turns(age: number, inDays: number) {
  const birthday = daysAgo(-inDays)
  return localDay(new Date(birthday.getFullYear() - age, birthday.getMonth(), birthday.getDate()))
}

const day = (inDays: number) => localDay(daysAgo(-inDays))

type Row = [first: string, last: string, room: number, birthDate: string, gender: string, more?: Partial<Enrolled>]

const rows: Row[] = [
  [
    'Ivy',
    'Whitfield',
    herons,
    turns(9, 61),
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
    turns(5, 12),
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
    turns(7, 0),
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
  ['Alba', 'Ferrer', minnows, turns(4, 1), 'F', {parent_ids: [lucia.id]}],
  ['Amina', 'Diallo', minnows, turns(5, -1), 'F', {profile_photo: 'people/amina.png'}],
  ['Leo', 'Sandoval', kingfishers, '2020-02-29', 'M'],
  ['Freya', 'Lund', ducklings, turns(3, -9), 'F'],
  ['Kofi', 'Mensah', ducklings, turns(2, 33), 'M', {allergies: 'Cow’s milk'}],
  ['Wren', 'Castellanos', ducklings, turns(2, 140), 'Q'],
  ['Yuki', 'Tanabe', ducklings, turns(3, 75), 'F', {profile_photo: 'people/yuki.png'}],
  ['Bram', 'de Vries', ducklings, turns(2, 210), 'M'],
  ['Zola', 'Ndlovu', ducklings, turns(1, 25), 'F'],
  ['Mateo', 'Ibarra', minnows, turns(5, 95), 'M'],
  ['Mateo', 'Ibarra-Quinn', minnows, turns(4, 180), 'M'],
  ['Saoirse', 'Doyle', minnows, turns(6, 20), 'F'],
  ['Emil', 'Haugen', minnows, turns(5, 250), 'M', {profile_photo: 'people/emil.png'}],
  ['Priscilla-Anneliese', 'Featherstonehaugh', minnows, turns(4, 300), 'F'],
  ['Noor', 'Rahimi', kingfishers, turns(8, 48), 'F'],
  ['Abel', 'Brandt', kingfishers, turns(7, 122), 'M', {parent_ids: [grandfather.id]}],
  ['Ines', 'Carvalho', kingfishers, turns(8, 160), 'F', {profile_photo: 'people/ines.png'}],
  ['Tariq', 'Aziz', kingfishers, turns(7, 199), 'M'],
  ['Lotte', 'Meier', kingfishers, turns(8, 270), 'F'],
  ['August', 'Lindgren', herons, turns(10, 5), 'M'],
  ['Mei', 'Huang', herons, turns(9, 110), 'F', {allergies: 'Shellfish, tree nuts'}],
  ['Dario', 'Conti', herons, turns(10, 230), 'M'],
  ['Elif', 'Kaya', herons, turns(9, 320), 'F', {classroom_ids: [herons, kingfishers]}],
  ['Obi', 'Eze', herons, turns(10, 345), 'M'],
  // Children who haven't started yet or have left.
  ['Pia', 'Moreau', ducklings, turns(2, 15), 'F', {first_day: day(18)}],
  ['Theodore', 'Blum', minnows, turns(4, 66), 'M', {first_day: day(45), session_ids: []}],
  [
    'Rosa',
    'Delgado',
    kingfishers,
    turns(8, 88),
    'F',
    {
      last_day: day(-40),
      exit_reason: 'relocated',
      exit_notes: 'Moved to the coast. Promised to send a shell for the nature table.',
    },
  ],
  ['Finn', 'Gallagher', herons, turns(11, 130), 'M', {last_day: day(-200), session_ids: [lastSession]}],
  [
    'Anouk',
    'Petit',
    herons,
    turns(11, 240),
    'F',
    {last_day: day(-205), exit_reason: 'graduated', session_ids: [lastSession]},
  ],
  // A child from an earlier session without a last day.
  ['Jasper', 'Nowak', kingfishers, turns(9, 170), 'M', {session_ids: [lastSession]}],
]

const firstNames = [
  ...['Alex', 'Marta', 'Jules', 'Imani', 'Peter', 'Noemi', 'Ravi', 'Clara', 'Hugo', 'Dina', 'Niamh'],
  ...['Tor', 'Anselm', 'Laleh', 'Rui', 'Samira', 'Jonas', 'Astrid', 'Lin', 'Paola', 'Emre', 'Chidi'],
]

/** Children without parents above get a parent with the same last name. */
const otherParents: Person[] = []
function parentOf(lastName: string): number[] {
  const id = 110 + otherParents.length
  const first_name = firstNames[otherParents.length % firstNames.length] ?? ''
  const email = `${first_name}.${lastName.replace(/\W/g, '')}@example.org`.toLowerCase()
  otherParents.push({id, first_name, last_name: lastName, email, roles: ['parent']})
  return [id]
}

export const children: Enrolled[] = rows.map(([first_name, last_name, room, birth_date, gender, more], n) => {
  const base: Child = {id: 501 + n, birth_date, gender, classroom_ids: [room], first_day: day(-150 - n * 17)}
  const parent_ids = more?.parent_ids ?? parentOf(last_name)
  return {...base, first_name, last_name, session_ids: [thisSession], ...more, parent_ids}
})

export const users: Person[] = [...staff, grandfather, nora, reid, sam, lucia, ...otherParents]
