import type {QuestionBlock} from '#/core/blocks'
import type {CustomQuestion, Interval} from '#/core/paymentRecords'
import {centsToDollarString, isAmount, withDecimalPoint} from '#/money/amounts'
import {blockOf, type EditableProduct, periodOf} from './products'

/** A product as passed to its form. Empty for a new one. */
export type GivenProduct = Partial<EditableProduct>

export type ProductFields = {
  name: string
  /** In dollars, as typed. */
  price: string
  description: string
  shippable: boolean
  adjustableQuantity: boolean
  customerSetsPrice: boolean
  subscriptionInterval: Interval | null
}

export type ProductResult = ProductFields & {
  customQuestions: CustomQuestion[] | null
  isNew: boolean
  productID?: string
  isEditing: boolean
}

export const fieldsOf = (given: GivenProduct): ProductFields => ({
  name: given.name ?? '',
  price: centsToDollarString(given.price),
  description: given.description ?? '',
  shippable: Boolean(given.shippable),
  adjustableQuantity: Boolean(given.adjustableQuantity),
  customerSetsPrice: Boolean(given.customerSetsPrice),
  subscriptionInterval: given.subscriptionInterval ?? null,
})

export const differ = (now: ProductFields, stored: ProductFields) =>
  (Object.keys(now) as (keyof ProductFields)[]).some(field => now[field] !== stored[field])

export const isSellable = ({name, price, customerSetsPrice}: ProductFields) =>
  name !== '' && (isAmount(price) || customerSetsPrice)

/** Customers can't pick the price of a subscription, so each of these options turns off the other. */
export const toggledCustomerPrice = ({customerSetsPrice}: ProductFields): Partial<ProductFields> => ({
  customerSetsPrice: !customerSetsPrice,
  subscriptionInterval: null,
})

export const toggledSubscription = ({subscriptionInterval}: ProductFields): Partial<ProductFields> => ({
  customerSetsPrice: false,
  subscriptionInterval: subscriptionInterval ? null : 'month',
})

/**
 * The number of intervals between two payments. The form has no input for it, but a price that was created elsewhere may
 * have one. It is kept unless the interval is changed.
 */
export const intervalCountOf = ({subscriptionInterval}: ProductFields, given: GivenProduct) =>
  subscriptionInterval === given.subscriptionInterval ? given.subscriptionIntervalCount : undefined

export function subscriptionHelp(now: ProductFields, given: GivenProduct) {
  const {name, price, customerSetsPrice, subscriptionInterval} = now
  const period = periodOf({subscriptionInterval, subscriptionIntervalCount: intervalCountOf(now, given)})
  const amount = customerSetsPrice ? ' their chosen amount' : price && ` $${withDecimalPoint(price)}`
  return `If a customer purchases ${name ? `"${name}"` : 'this'}, they will be charged${amount} once every ${period} until they cancel.`
}

/** Adds temporary ids, by which the form identifies the questions. */
export const editableQuestions = (questions: CustomQuestion[] = []) =>
  questions.map((question, n) => blockOf(question, String(Date.now() + n)))

export const storedQuestions = (questions: QuestionBlock[]): CustomQuestion[] | null =>
  questions.length > 0
    ? questions.map(({question, inputType, isRequired, dropdownOptions = null}) => ({
        question,
        inputType,
        isRequired,
        dropdownOptions,
      }))
    : null
