import {inApp} from './paths'
import {read, replace} from './records'

/** A question that signing up asks; the answer stands in the member record under the same key. */
export type UserAccountField = {title?: string; required?: boolean; icon?: string; sortOrder?: number}
type Fields = Record<string, UserAccountField>

const allFields = () => inApp('userAccountConfig/fields')

/** Those without a place of their own come last. */
const inOrder = (fields: Fields) =>
  Object.entries(fields)
    .map(([key, field]) => ({...field, key}))
    .sort((a, b) => (a.sortOrder ?? Number.MAX_VALUE) - (b.sortOrder ?? Number.MAX_VALUE))

export async function fetchUserAccountFields() {
  const fields = (await read<Fields>(allFields())) ?? {}
  return {fields, fieldsArray: inOrder(fields)}
}

/** Replaces all of them. */
export const updateUserAccountFields = (fields: Fields) => replace(allFields(), fields)
