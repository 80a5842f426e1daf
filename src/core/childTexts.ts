import dayjs from 'dayjs'
import {iconIDs} from './icons'

// Display texts for codes and dates in the school service's records of children and their parents.

/** "March 5, 2024", independent of the time zone. */
export const longDate = (day?: string | null) => (day ? dayjs(day).format('MMMM D, YYYY') : 'N/A')

/** The genders in the order of the menu. */
export const genders = [
  {value: 'M', text: 'Male', icon: iconIDs['gender-male']},
  {value: 'F', text: 'Female', icon: iconIDs['gender-female']},
  {value: 'X', text: 'Nonbinary', icon: iconIDs['gender-non-binary']},
]

/** Schools can also store other genders as free text. */
export const genderOf = (gender = '') =>
  genders.find(({value}) => value === gender) ?? {text: gender, icon: iconIDs['gender-male-female-variant']}

export const householdIncomes = [
  {value: 'very_low', text: 'Very Low'},
  {value: 'low', text: 'Low'},
  {value: 'medium', text: 'Medium'},
  {value: 'high', text: 'High'},
]

export const householdIncomeText = (income?: string) =>
  householdIncomes.find(({value}) => value === income)?.text ?? income

const roles = new Map([
  ['parent', 'Parent'],
  ['teacher', 'Teacher'],
  ['admin', 'Admin'],
  ['family_member', 'Family Member'],
  ['billing_manager', 'Billing Manager'],
])

/** "Parent, Teacher" */
export const rolesText = (codes: string[] = []) => codes.flatMap(code => roles.get(code) ?? []).join(', ')

const exitReasons = new Map([
  ['graduated', 'Graduated from school'],
  ['relocated', 'Family relocated'],
  ['expense', 'Expense'],
  ['hours_offered', 'Hours offered'],
  ['location', 'Location'],
  ['eligible_for_kindergarten', 'Child eligible for public kindergarten'],
  ['asked_to_leave', 'School requested the family find another school for their child'],
  ['joined_sibling', 'Child joined sibling at another school'],
  ['no_lottery_spot', 'Child did not receive a lottery spot at their current school'],
  ['bad_fit', 'Montessori was not a good fit'],
  ['equity', 'Equity reasons (e.g. lack of diversity, curriculum, etc.)'],
  ['family_dissatisfied', 'Family dissatisfied with school'],
  ['natural_disaster', 'Natural disaster'],
  ['entered_public_system', 'Child entered into public school system'],
  ['transferred_multi_year', 'Child transferred to secure a multi-year spot at another school'],
  ['none_of_the_above', 'None of the above'],
])

/** Why a child left the school; undefined for an unknown code. */
export const exitReasonText = (code?: string) => exitReasons.get(code || 'none_of_the_above')
