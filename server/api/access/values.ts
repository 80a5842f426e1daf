import {app, both, either, isOneOfStaff} from './callers.ts'

// Conditions on the written values, which apply to all callers.

export type Rules = {[path: string]: Rules | string | boolean}

export const isUnchanged = 'newData.val() === data.val()'
export const isFieldUnchanged = (field: string) => `newData.child('${field}').val() === data.child('${field}').val()`
export const isMap = 'newData.hasChildren()'
/**
 * Requires these fields in a new record. Otherwise, somebody who had the record open while it was deleted could restore
 * a part of it.
 */
export const isWhole = (...fields: string[]) =>
  both(isMap, either('data.exists()', `newData.hasChildren(['${fields.join("', '")}'])`))

// Texts that members write about themselves are loaded by all others, so their type and size are limited.
const isOfLength = (longest: number) => both('newData.isString()', `newData.val().length <= ${longest}`)
export const isLine = isOfLength(300)
const isText = isOfLength(10_000)
export const isTrue = 'newData.val() === true'
export const line = {'.validate': isLine}
export const text = {'.validate': isText}
export const mark = {'.validate': isTrue}
export const nothing = {'.validate': false}

/**
 * Refuses settings for people who aren't members. An admin's list may be outdated, and a removed member would get these
 * settings when they join again.
 */
export const isHere = either(`root.child(${app} + '/users/' + $uid + '/email').exists()`, isOneOfStaff('$uid'))
const isValue = either(isText, 'newData.isNumber()', 'newData.isBoolean()')
/**
 * A value, or maps of values that are nested up to `levels` deep. The number of entries isn't limited, since the hosted
 * database can't count them.
 */
export function values(levels: number): Rules {
  if (levels === 0) return {'.validate': isValue}
  const name = `$level${levels}`
  const {'.validate': test, ...below} = values(levels - 1)
  // Screens convert these values to texts, which fails for a map with an entry named "toString".
  return {
    '.validate': either(isMap, isValue),
    [name]: {'.validate': both(`${name} !== 'toString'`, `${test}`), ...below},
  }
}
