import {checkKey} from '../database/keys.ts'
import {type Json, Refusal} from '../records.ts'
import type {Asked} from './contract.ts'

/** A name that becomes part of a path: never more than one step of it. */
export const idIn = <Field extends string>(call: Asked<Field>, field: NoInfer<Field>) => checkKey(textIn(call, field))

export const maybeIDIn = <Field extends string>(call: Asked<Field>, field: NoInfer<Field>) =>
  call.body[field] == null ? undefined : idIn(call, field)

/** Whether a record can have this name, which members have written themselves. */
export const isID = (name: unknown): name is string =>
  typeof name === 'string' && /^[\w-]{1,100}$/.test(name) && name !== '__proto__'

export function textIn<Field extends string>(call: Asked<Field>, field: NoInfer<Field>) {
  const text = maybeTextIn(call, field)
  if (!text?.trim()) throw new Refusal(`Something is missing: ${field}.`)
  return text
}

export function maybeTextIn<Field extends string>({body}: Asked<Field>, field: NoInfer<Field>) {
  const value: unknown = body[field]
  if (value == null) return undefined
  if (typeof value !== 'string') throw new Refusal(`${field} has to be a text.`)
  return value
}

/** An id of Wrenfield's as text. They are whole numbers, and the app sends some as numbers. */
export function digitsOf(value: unknown) {
  const text = typeof value === 'number' ? String(value) : value
  return typeof text === 'string' && /^\d{1,15}$/.test(text) ? text : undefined
}

/** Texts only: anything else in the list is left out. */
export const texts = (value: unknown) =>
  Array.isArray(value) ? value.filter((item): item is string => typeof item === 'string') : []

type Fields = {[field: string]: Json}

export const isMap = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export function mapIn<Field extends string>({body}: Asked<Field>, field: NoInfer<Field>): Fields {
  const value: unknown = body[field]
  if (!isMap(value)) throw new Refusal(`Something is missing: ${field}.`)
  return value
}

export const maybeMapIn = <Field extends string>(call: Asked<Field>, field: NoInfer<Field>) =>
  call.body[field] == null ? undefined : mapIn(call, field)

/** All readers load what one person writes. */
export function mustFit(written: Json, most: number) {
  if (JSON.stringify(written).length > most) throw new Refusal('This is too long to send.')
}
