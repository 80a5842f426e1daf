import type {ComponentProps} from 'react'
import {isEmail, isPhoneNumber} from '#/core/text'
import type {UserAccountField} from '#/data/accountFields'
import type {InputBox} from '#/ui/InputBox'

/** A question that the app asks new members. The answer is stored under its key. */
export type SignUpQuestion = UserAccountField & {key: string}

/** The questions of the sign-up form, and what a new member has entered. */
export type SignUpAnswers = {
  name: string
  /** The class year. The form keeps it apart from the other answers. */
  year: string
  classYearRequired?: boolean
  /** The questions. */
  customFieldsArray: SignUpQuestion[]
  /** The answers by the keys of their questions. */
  customInputFieldsValues: Record<string, string | null | undefined>
}

/** How a text field is marked. Empty fields have no mark. */
type Mark = Pick<ComponentProps<typeof InputBox>, 'error' | 'isWarning' | 'isValid'>

const markOf = (text: string, isValid: boolean, error: string): Mark =>
  text === '' ? {} : isValid ? {isValid: true} : {error}

export const validateEmail = (email: string) => markOf(email, isEmail(email), 'Email is invalid')

export const validatePhone = (phone: string) => markOf(phone, isPhoneNumber(phone), 'Phone number is invalid')

export const validateYear = (year: string) => markOf(year, isClassYear(year), 'Year is invalid')

/** Passwords of 6 to 9 characters are accepted with a warning. */
export function validatePassword(password: string): Mark {
  const isShort = password.length >= 6 && password.length < 10
  return isShort ? {isWarning: true} : markOf(password, password.length >= 6, 'At least 6 characters')
}

/** Texts that aren't numbers, such as "Staff", are accepted. */
function isClassYear(text: string) {
  const thisYear = new Date().getFullYear()
  const year = Number.parseInt(text, 10)
  return Number.isNaN(year) || (year >= thisYear - 90 && year <= thisYear + 20)
}

function isAnswered(
  {key, required}: SignUpQuestion,
  {year, classYearRequired, customInputFieldsValues}: SignUpAnswers,
) {
  const answer = customInputFieldsValues[key] ?? ''
  if (key === 'year') return year === '' ? !classYearRequired : isClassYear(year)
  if (key === 'phoneNumber' && answer !== '') return isPhoneNumber(answer)
  return !required || answer !== ''
}

/** Whether the form can be submitted. The login form has no `answers`. */
export const isComplete = (email: string, password: string, answers?: SignUpAnswers) =>
  isEmail(email) &&
  password.length >= 6 &&
  (!answers ||
    (answers.name.trim() !== '' && answers.customFieldsArray.every(question => isAnswered(question, answers))))
