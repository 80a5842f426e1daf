import {allOf, anyOf, appPath, isOneOfStaff} from './callers.ts'

// Conditions on the written values, which apply to all callers.

export type Rules = {[path: string]: Rules | string | boolean}

export const isUnchanged = 'newData.val() === data.val()'
export const isFieldUnchanged = (field: string) => `newData.child('${field}').val() === data.child('${field}').val()`
export const isMap = 'newData.hasChildren()'
/**
 * Requires a map, and these fields if the record is new. Otherwise, somebody who had the record open while it was
 * deleted could restore a part of it.
 */
export const hasFieldsIfNew = (...fields: string[]) =>
  allOf(isMap, anyOf('data.exists()', `newData.hasChildren(['${fields.join("', '")}'])`))

// Limits texts, since everybody loads what a member writes about themselves.
const isOfLength = (maxLength: number) => allOf('newData.isString()', `newData.val().length <= ${maxLength}`)
export const isShortText = isOfLength(300)
const isText = isOfLength(10_000)
export const isTrue = 'newData.val() === true'
export const shortText = {'.validate': isShortText}
export const text = {'.validate': isText}
export const onlyTrue = {'.validate': isTrue}
export const notAllowed = {'.validate': false}

/**
 * Whether `$uid` is a member, or one of the platform's staff. An admin whose member list is outdated could otherwise
 * store settings for a removed member. They would apply as soon as that person joins again.
 */
export const belongsToMember = anyOf(
  `root.child(${appPath} + '/users/' + $uid + '/email').exists()`,
  isOneOfStaff('$uid'),
)
const isValue = anyOf(isText, 'newData.isNumber()', 'newData.isBoolean()')
/**
 * A value, or maps of values that are nested up to `levels` deep. The number of entries isn't limited, since the hosted
 * database can't count them.
 */
export function valuesNestedUpTo(levels: number): Rules {
  if (levels === 0) return {'.validate': isValue}
  const name = `$level${levels}`
  const {'.validate': condition, ...below} = valuesNestedUpTo(levels - 1)
  // Screens convert these values to texts, which fails for a map with an entry named "toString".
  return {
    '.validate': anyOf(isMap, isValue),
    [name]: {'.validate': allOf(`${name} !== 'toString'`, `${condition}`), ...below},
  }
}
