import {inApp} from './paths'
import {read, replace} from './records'

/** A question of the sign-up form. */
export type UserAccountField = {title?: string; required?: boolean; icon?: string; sortOrder?: number}
/** All questions. The key of a question is also the name of the field in the member record that stores the answer. */
type Fields = Record<string, UserAccountField>

const allFields = () => inApp('userAccountConfig/fields')

/** Fields without `sortOrder` come last. */
const sortFields = (fields: Fields) =>
  Object.entries(fields)
    .map(([key, field]) => ({...field, key}))
    .sort((a, b) => (a.sortOrder ?? Number.MAX_VALUE) - (b.sortOrder ?? Number.MAX_VALUE))

export async function fetchUserAccountFields() {
  const fields = (await read<Fields>(allFields())) ?? {}
  return {fields, fieldsArray: sortFields(fields)}
}

/** Replaces all fields. */
export const updateUserAccountFields = (fields: Fields) => replace(allFields(), fields)

/** How the sign-up form asks for a phone number. */
export type PhoneQuestion = 'off' | 'optional' | 'required'

export async function fetchPhoneQuestion(): Promise<PhoneQuestion> {
  const {phoneNumber} = (await fetchUserAccountFields()).fields
  if (!phoneNumber) return 'off'
  return phoneNumber.required ? 'required' : 'optional'
}

/** Changes only the question about the phone number. */
export const setPhoneQuestion = (question: PhoneQuestion) =>
  replace(
    `${allFields()}/phoneNumber`,
    question === 'off' ? null : {required: question === 'required', title: 'Phone Number'},
  )
