import dayjs from 'dayjs'

// What the school service keeps of a child in codes and plain dates, as people read it.

/** "March 5, 2024", the same day everywhere. */
export const longDate = (day?: string | null) => (day ? dayjs(day).format('MMMM D, YYYY') : 'N/A')

/** In the order in which they are offered. */
export const genders = [
  {value: 'M', text: 'Male', icon: '0d55f237-4034-4630-82c1-1a6b7ce99f3f'},
  {value: 'F', text: 'Female', icon: '6084bd7a-b722-4153-a34d-1c4cc3e3c631'},
  {value: 'X', text: 'Nonbinary', icon: 'b34fdca3-fb02-4798-a2e5-990d3646df53'},
]

/** Schools also note other genders in their own words. */
export const genderOf = (gender = '') =>
  genders.find(({value}) => value === gender) ?? {text: gender, icon: '0c3e9c95-9597-476d-9c9f-7f0ce4dcac9d'}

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

/** Why a child left; of an unknown code nothing can be said. */
export const exitReasonText = (code?: string) => exitReasons.get(code || 'none_of_the_above')
