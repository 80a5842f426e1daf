/*
 * Describes a second, much smaller school with the same kinds of records as Otter Creek. Two
 * helpers fill in what its people and children have in common, and the rest is written out. Ids
 * belong to one school only: Nora is 182 here but 101 at Otter Creek, and Ivy is 901 instead of
 * 501.
 */
import type {EnrolledChild, Person} from '../../wrenfield/school.ts'
import {accounts} from '../people.ts'
import {daysAgo, iso, localDay, onSchoolDay} from '../time.ts'

/**
 * Takes an entry of `accounts`, so that names and e-mail addresses agree with the demo accounts.
 */
const person = (
  id: number,
  {firstName, lastName, email}: (typeof accounts)[keyof typeof accounts],
  role: string,
): Person => ({
  id,
  first_name: firstName,
  last_name: lastName,
  email,
  roles: [role],
})

/**
 * Classroom 21 and session 5 must match those in `rowingSchool`, and `parent` must be the id of
 * one of its users. The extra 100 days keep the age right despite leap days: for age 9 the birth
 * date is 3385 days ago, about 97 days after the ninth birthday.
 */
const child = (id: number, first_name: string, last_name: string, age: number, parent: number): EnrolledChild => ({
  id,
  first_name,
  last_name,
  birth_date: localDay(daysAgo(age * 365 + 100)),
  classroom_ids: [21],
  parent_ids: [parent],
  first_day: localDay(daysAgo(90)),
  // In the school service, a session is a school year.
  session_ids: [5],
})

/** The children's section of Riverbend Rowing Club in the school service. The club's app isn't connected to it yet. */
export const rowingSchool = {
  name: 'Riverbend Little Oars',
  session: 5,
  users: [
    person(181, accounts.dan, 'admin'),
    person(182, accounts.nora, 'parent'),
    person(183, accounts.lucia, 'parent'),
  ],
  classrooms: [{id: 21, name: 'Tadpole Crew', level: 'Beginners', lesson_set_id: 91}],
  children: [
    child(901, 'Ivy', 'Whitfield', 9, 182),
    child(902, 'Bruno', 'Ferrer', 8, 183),
    child(903, 'Bea', 'Okafor', 7, 181),
  ],
  posts: [
    {
      id: 9501,
      date: iso(onSchoolDay('16:40')),
      normalized_text: '[child_901] and [child_902] rowed to the bridge and back, mostly forwards. [lesson_6001]',
      html: '<p>Ivy and Bruno rowed to the bridge and back, mostly forwards.</p>',
      author: '<a href="/users/181" class="profile-link">Dan Okafor</a>',
      author_id: 181,
      classroom_id: 21,
      child_ids: [901, 902],
    },
  ],
  forms: [],
  reports: [],
  lessons: [
    {
      id: 6001,
      set: 91,
      name: 'Catch and Finish',
      type: 'On the water',
      whatIsIt: ['The oar goes in, the oar comes out.'],
      whyDoWe: ['Everything between the two is easy.'],
      atHome: ['A broom and a rug.'],
    },
  ],
}
