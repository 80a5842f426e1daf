/*
 * Turns short rows into the stored forms of three children. Templates are built from small widget
 * helpers, rows pair a child with a template and its answers, and the last step adds ids and
 * dates. Answers are found by the title of their widget, so a title that changes in a template has
 * to change in the rows as well.
 */
import type {StoredForm} from '../../wrenfield/school.ts'
import {daysAgo, iso} from '../time.ts'

/**
 * `formTemplate` can be missing from a stored form; `NonNullable` leaves the type it has when
 * present.
 */
type Template = NonNullable<StoredForm['formTemplate']>

/**
 * A `ChildName` widget is answered under two keys, the title with `.first` and with `.last`.
 */
const question = (title: string, type = 'TextField') => ({title, type})
/**
 * Takes one option, so its answer is a string such as `'A little'`.
 */
const choice = (title: string, ...options: string[]) => ({title, type: 'RadioGroup', options})
/**
 * Takes several options, so its answer is an array, even for a single one.
 */
const choices = (title: string, ...options: string[]) => ({title, type: 'CheckBoxGroup', options})
/**
 * The answers to these come from the school and sit among the family's in the same `fields`.
 */
const forSchoolOnly = (title: string) => ({title, type: 'TextField', staff_only: true})

const creekWalk: Template = {
  name: 'Permission: Creek Walk',
  widgets: [
    question("Child's Name", 'ChildName'),
    choice('May your child wade up to the knees?', 'Yes', 'To the ankles', 'No'),
    choices('What should we bring along?', 'Towel', 'Rain jacket', 'Spare socks'),
    question('Anything else?', 'TextArea'),
    forSchoolOnly('Seen by'),
  ],
}
const contacts: Template = {
  name: 'Emergency Contacts',
  widgets: [
    question("Child's Name", 'ChildName'),
    question('Whom do we call first?'),
    question('And if nobody answers?'),
    question('Who may pick up your child?', 'TextArea'),
    forSchoolOnly('Checked against ID'),
  ],
}
const sunscreen: Template = {
  name: 'Sunscreen and Bug Spray',
  widgets: [choices('We may put on', 'Sunscreen', 'Bug spray'), question('Skin reactions so far', 'TextArea')],
}
const photos: Template = {
  name: 'Photo Release',
  widgets: [
    choices('Where may photos of your child appear?', 'Classroom', 'This app', 'Yearbook'),
    forSchoolOnly('Note for the yearbook'),
  ],
}
const allergyPlan: Template = {
  name: 'Allergy Plan',
  widgets: [
    question('What is your child allergic to?'),
    question('What happens, and how fast?', 'TextArea'),
    question('Medicine and dose'),
    forSchoolOnly('Medicine expires on'),
  ],
}
const pickup: Template = {name: 'Late Pickup Agreement', widgets: [question('Signed by')]}
const swimming: Template = {
  name: 'Swimming Lessons',
  widgets: [choice('Can your child swim?', 'Yes', 'A little', 'Not yet')],
}

/** A form about a child, with the family's answers and the school's own notes. */
type Row = [child: number, daysAgo: number, state: string, template?: Template, fields?: Record<string, unknown>]

/**
 * The rows spread in at the end give child 503 the other templates, all unanswered: 10 + n * 12
 * makes them 10, 22, 34, 46 and 58 days old.
 */
const rows: Row[] = [
  [502, 1, 'incomplete', creekWalk],
  [
    502,
    6,
    'submitted',
    allergyPlan,
    {
      'What is your child allergic to?': 'Peanuts',
      'What happens, and how fast?': 'Hives within minutes, then he gets quiet. That is when you call.',
      'Medicine and dose': 'Auto-injector, 0.15 mg',
      'Medicine expires on': 'June. Remind the family in May.',
    },
  ],
  [
    502,
    20,
    'accepted',
    contacts,
    {
      "Child's Name.first": 'Jonah',
      "Child's Name.last": 'Whitfield',
      'Whom do we call first?': 'Nora, 555-010-0117',
      'And if nobody answers?': '',
      'Who may pick up your child?': 'Nora, Reid, and Grandma on Fridays',
      'Checked against ID': 'Nora and Reid yes, Grandma still to come',
    },
  ],
  [502, 33, 'accepted', photos, {'Where may photos of your child appear?': ['Classroom', 'This app']}],
  [502, 47, 'accepted', sunscreen, {'We may put on': ['Sunscreen', 'Bug spray']}],
  [502, 80, 'accepted', pickup, {'Signed by': 'Nora Whitfield'}],
  [502, 95, 'accepted', swimming, {'Can your child swim?': 'A little'}],
  [501, 2, 'incomplete', creekWalk],
  [501, 60, 'accepted', swimming, {'Can your child swim?': 'Yes'}],
  // A form whose template was deleted.
  [501, 130, 'archived', undefined, {'Signed by': 'Reid Whitfield', 'Checked against ID': 'An old passport'}],
  [
    503,
    4,
    'submitted',
    creekWalk,
    {
      "Child's Name.first": 'Tess',
      "Child's Name.last": 'Novak',
      'May your child wade up to the knees?': 'Yes',
      'What should we bring along?': ['Towel', 'Rain jacket'],
      'Anything else?': '',
      'Seen by': 'Priya. Ask about the bee kit!',
    },
  ],
  ...[contacts, sunscreen, photos, pickup, swimming].map(
    (template, n): Row => [503, 10 + n * 12, 'incomplete', template],
  ),
]

/**
 * Ids follow the position, from 7001 to 7016, so a row inserted in the middle shifts the ids after
 * it. Spreading `undefined` adds nothing: the archived row has no `formTemplate` key at all.
 * Unanswered forms get empty `fields`.
 */
export const forms: StoredForm[] = rows.map(([child_id, days, state, formTemplate, fields], n) => ({
  id: 7001 + n,
  child_id,
  created_at: iso(daysAgo(days)),
  state,
  ...(formTemplate && {formTemplate}),
  fields: fields ?? {},
}))
