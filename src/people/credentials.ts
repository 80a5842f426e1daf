import {isEmail, isPhoneNumber} from '#/core/text'
import type {UserAccountField} from '#/data/accountFields'

/** A question of the app's own, under whose key the answer is kept. */
export type SignUpQuestion = UserAccountField & {key: string}

/** What somebody tells of themselves when they sign up. */
export type SignUpAnswers = {
  name: string
  /** The class year, kept apart from the other answers. */
  year: string
  classYearRequired?: boolean
  customFieldsArray: SignUpQuestion[]
  /** By the question's key. */
  customInputFieldsValues: Record<string, string | null | undefined>
}

/** How a text field is marked: not at all while it is empty. */
type Mark = {mistake?: string; isWarning?: boolean; isValid?: boolean}

const markOf = (text: string, isRight: boolean, mistake: string): Mark =>
  text === '' ? {} : isRight ? {isValid: true} : {mistake}

export const markEmail = (email: string) => markOf(email, isEmail(email), 'Email is invalid')

export const markPhone = (phone: string) => markOf(phone, isPhoneNumber(phone), 'Phone number is invalid')

export const markYear = (year: string) => markOf(year, isClassYear(year), 'Year is invalid')

/** A short password is taken, but not praised. */
export function markPassword(password: string): Mark {
  const isShort = password.length >= 6 && password.length < 10
  return isShort ? {isWarning: true} : markOf(password, password.length >= 10, 'At least 6 characters')
}

/** Texts such as "Staff" aren't years, and are taken as they are. */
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

/** Whether the form may be sent. */
export const isComplete = (email: string, password: string, answers?: SignUpAnswers) =>
  isEmail(email) &&
  password.length >= 6 &&
  (!answers ||
    (answers.name.trim() !== '' && answers.customFieldsArray.every(question => isAnswered(question, answers))))
