import {RefusedError} from '../../records.ts'
import {wrenfieldIDAsText} from '../body.ts'
import type {RequestWith} from '../contract.ts'

export function wrenfieldID(value: unknown) {
  const id = wrenfieldIDAsText(value)
  if (!id) throw new RefusedError('Wrenfield’s ids are whole numbers.')
  return Number(id)
}

export const wrenfieldIDIn = <Field extends string>({body}: RequestWith<Field>, field: NoInfer<Field>) =>
  wrenfieldID(body[field])

/** Whether this is a valid date in the form 2024-03-05. */
export function isDay(value: unknown): value is string {
  const time = Date.parse(`${value}T00:00Z`)
  return !Number.isNaN(time) && new Date(time).toISOString().slice(0, 10) === value
}
