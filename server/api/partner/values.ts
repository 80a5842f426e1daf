import {type Asked, Refusal} from '../contract.ts'

/** Wrenfield's ids are whole numbers, which the app sometimes has as text. */
export function wrenfieldID(value: unknown) {
  if (!/^\d{1,15}$/.test(String(value))) throw new Refusal('Wrenfield’s ids are whole numbers.')
  return Number(value)
}

export const wrenfieldIDIn = <Field extends string>({body}: Asked<Field>, field: NoInfer<Field>) =>
  wrenfieldID(body[field])

/** Whether this is a date of the calendar, written as 2024-03-05. */
export function isDay(value: unknown): value is string {
  const time = Date.parse(`${value}T00:00Z`)
  return !Number.isNaN(time) && new Date(time).toISOString().slice(0, 10) === value
}
