import {type Call, Refusal} from '../contract.ts'

/** Wrenfield's ids are whole numbers, which the app sometimes has as text. */
export function wholeNumber(value: unknown) {
  if (!/^\d{1,15}$/.test(String(value))) throw new Refusal('Wrenfield’s ids are whole numbers.')
  return Number(value)
}

export const wholeNumberIn = ({body}: Pick<Call, 'body'>, field: string) => wholeNumber(body[field])
