import {checkKey} from '../database/keys.ts'
import {type Json, RefusedError} from '../records.ts'
import type {RequestWith} from './contract.ts'

/** An id from the request. It becomes part of a database path, so it must be a single valid key. */
export const idIn = <Field extends string>(call: RequestWith<Field>, field: NoInfer<Field>) =>
  checkKey(textIn(call, field))

export const maybeIDIn = <Field extends string>(call: RequestWith<Field>, field: NoInfer<Field>) =>
  call.body[field] == null ? undefined : idIn(call, field)

/** Whether a value that a member has written can be used as a database key. */
export const isID = (name: unknown): name is string =>
  typeof name === 'string' && /^[\w-]{1,100}$/.test(name) && name !== '__proto__'

export function textIn<Field extends string>(call: RequestWith<Field>, field: NoInfer<Field>) {
  const text = maybeTextIn(call, field)
  if (!text?.trim()) throw new RefusedError(`Something is missing: ${field}.`)
  return text
}

export function maybeTextIn<Field extends string>({body}: RequestWith<Field>, field: NoInfer<Field>) {
  const value: unknown = body[field]
  if (value == null) return undefined
  if (typeof value !== 'string') throw new RefusedError(`${field} has to be a text.`)
  return value
}

/** A Wrenfield id as text. These ids are whole numbers, and the app sends some of them as numbers. */
export function wrenfieldIDAsText(value: unknown) {
  const text = typeof value === 'number' ? String(value) : value
  return typeof text === 'string' && /^\d{1,15}$/.test(text) ? text : undefined
}

/** Keeps only the texts of a list. */
export const stringsIn = (value: unknown) =>
  Array.isArray(value) ? value.filter((item): item is string => typeof item === 'string') : []

type Fields = {[field: string]: Json}

export const isMap = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export function mapIn<Field extends string>({body}: RequestWith<Field>, field: NoInfer<Field>): Fields {
  const value: unknown = body[field]
  if (!isMap(value)) throw new RefusedError(`Something is missing: ${field}.`)
  return value
}

export const maybeMapIn = <Field extends string>(call: RequestWith<Field>, field: NoInfer<Field>) =>
  call.body[field] == null ? undefined : mapIn(call, field)

/** Limits the size of what one person writes, since all readers load it. */
export function limitTotalSize(written: Json, max: number) {
  if (JSON.stringify(written).length > max) throw new RefusedError('This is too long to send.')
}
