import type {FeeOrDiscount} from '#/core/paymentRequests'
import type {CommerceConfig} from '#/data/commerce'
import {isAmount, parseAmount} from '#/money/amounts'
import {type FeeSettings, percentText} from '../fees'

/** The form for the service fee and the ACH discount, with the texts that the admin has entered. */
export type FeeForm = {
  serviceFeeEnabled: boolean
  serviceFeePercent: string
  serviceFeeThreshold: string
  achDiscountEnabled: boolean
  achDiscountPercent: string
  achDiscountThreshold: string
}

const thresholdText = (stored?: FeeOrDiscount) => String(stored?.thresholdDollarValue ?? 0)

export const storedForm = ({serviceFee, achDiscount}: CommerceConfig = {}): FeeForm => ({
  serviceFeeEnabled: Boolean(serviceFee?.enabled),
  serviceFeePercent: percentText(serviceFee?.percent, 1),
  serviceFeeThreshold: thresholdText(serviceFee),
  achDiscountEnabled: Boolean(achDiscount?.enabled),
  achDiscountPercent: percentText(achDiscount?.percent, 1),
  achDiscountThreshold: thresholdText(achDiscount),
})

/** Whether saving would change anything: "3" equals "3.0", and an empty field equals "0". */
export function isChange(edits: Partial<FeeForm>, stored: CommerceConfig) {
  const [edited, unchanged] = [edits, {}].map(form => JSON.stringify(feesOf(form, stored), (_, value) => value ?? 0))
  return edited !== unchanged
}

/** The unsaved input, without the fields that a colleague has changed meanwhile. */
export function unsavedEdits(edits: Partial<FeeForm>, previousConfig: CommerceConfig, config: CommerceConfig) {
  const [previousForm, form] = [storedForm(previousConfig), storedForm(config)]
  const unsaved = (Object.keys(edits) as (keyof FeeForm)[]).filter(
    field => previousForm[field] === form[field] && isChange({[field]: edits[field]}, config),
  )
  return Object.fromEntries(unsaved.map(field => [field, edits[field]])) as Partial<FeeForm>
}

/** Removes the commas between thousands, since "1,000" would be parsed as 1. */
const withoutSeparators = (threshold: string) => threshold.replace(/,(?=\d{3}\b)/g, '')

/**
 * Whether an entered threshold is valid. An empty field means no threshold. "1.000" is ambiguous, so it isn't valid.
 */
export const isThreshold = (text: string) => text.trim() === '' || isAmount(withoutSeparators(text))

const dollarsIn = (threshold: string) => (isThreshold(threshold) ? parseAmount(withoutSeparators(threshold)) : null)

/** Whether a fee or discount that is switched on has an invalid threshold. */
export const hasInvalidThreshold = (form: FeeForm) =>
  (form.serviceFeeEnabled && !isThreshold(form.serviceFeeThreshold)) ||
  (form.achDiscountEnabled && !isThreshold(form.achDiscountThreshold))

const maxPercent = 5

/** Whether a percentage field accepts this text while the user is typing. A single "." may become ".5". */
export function isValidPercentInput(text: string) {
  const number = parseAmount(text)
  return ['', '.', ','].includes(text) || (number !== null && number <= maxPercent)
}

/** The fee or discount that was edited. The other one isn't sent, since a colleague may have changed it. */
export function changedFees(edits: Partial<FeeForm>, stored: CommerceConfig): FeeSettings {
  const {serviceFee, achDiscount} = feesOf(edits, stored)
  const isEdited = (name: string) => Object.keys(edits).some(field => field.startsWith(name))
  return {...(isEdited('serviceFee') && {serviceFee}), ...(isEdited('achDiscount') && {achDiscount})}
}

/**
 * The values of the form. A percentage that wasn't edited keeps its stored value, which may have more decimals than are
 * shown.
 */
export function feesOf(edits: Partial<FeeForm>, stored: CommerceConfig = {}): Required<FeeSettings> {
  const form = {...storedForm(stored), ...edits}
  const fractionFrom = (text?: string, stored?: FeeOrDiscount) => {
    if (text === undefined) return stored?.percent ?? 0
    const percent = parseAmount(text)
    return percent === null ? null : percent / 100
  }
  const valuesOf = (name: keyof FeeSettings) => ({
    enabled: form[`${name}Enabled`],
    percent: fractionFrom(edits[`${name}Percent`], stored[name]),
    thresholdDollarValue: dollarsIn(form[`${name}Threshold`]),
  })
  return {serviceFee: valuesOf('serviceFee'), achDiscount: valuesOf('achDiscount')}
}
