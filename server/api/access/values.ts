import {app, both, either, isOneOfStaff} from './callers.ts'

// What may be written, whoever writes.

export type Rules = {[place: string]: Rules | string | boolean}

export const isKept = 'newData.val() === data.val()'
export const keeps = (field: string) => `newData.child('${field}').val() === data.child('${field}').val()`
export const isMap = 'newData.hasChildren()'
/** Somebody who had a record open while it was deleted must not bring back a part of it. */
export const isWhole = (...fields: string[]) =>
  both(isMap, either('data.exists()', `newData.hasChildren(['${fields.join("', '")}'])`))

// What people write about themselves is loaded by all others, so it has a type and a size.
const isOfLength = (longest: number) => both('newData.isString()', `newData.val().length <= ${longest}`)
export const isLine = isOfLength(300)
const isText = isOfLength(10_000)
export const isTrue = 'newData.val() === true'
export const line = {'.validate': isLine}
export const text = {'.validate': isText}
export const mark = {'.validate': isTrue}
export const nothing = {'.validate': false}

/**
 * A colleague's list may be old: whoever was removed meanwhile would find there what was chosen for them once they are
 * back.
 */
export const isHere = either(`root.child(${app} + '/users/' + $uid + '/email').exists()`, isOneOfStaff('$uid'))
const isValue = either(isText, 'newData.isNumber()', 'newData.isBoolean()')
/** A value, or as many as there are in maps so many levels deep: the hosted database can't count them. */
export function values(levels: number): Rules {
  if (levels === 0) return {'.validate': isValue}
  const name = `$level${levels}`
  const {'.validate': test, ...below} = values(levels - 1)
  // Others show what they find as a text, which a map with an entry of this name can't become.
  return {
    '.validate': either(isMap, isValue),
    [name]: {'.validate': both(`${name} !== 'toString'`, `${test}`), ...below},
  }
}
