import type {QuestionBlock} from '#/core/blocks'
import type {CustomQuestion, Interval} from '#/core/paymentRecords'
import {centsToDollarString, isAmount, replaceDecimalComma} from '#/money/amounts'
import {blockOf, type EditableProduct, periodTextOf} from './products'

/** A product as passed to its form. Empty for a new one. */
export type InitialProduct = Partial<EditableProduct>

export type ProductFields = {
  name: string
  /** In dollars, as entered. */
  price: string
  description: string
  shippable: boolean
  adjustableQuantity: boolean
  customerSetsPrice: boolean
  subscriptionInterval: Interval | null
}

export type SubmittedProduct = ProductFields & {
  customQuestions: CustomQuestion[] | null
  isNew: boolean
  productID?: string
  /** Only for analytics. Always true, also for a new product. */
  isEditing: boolean
}

export const formFieldsOf = (product: InitialProduct): ProductFields => ({
  name: product.name ?? '',
  price: centsToDollarString(product.price),
  description: product.description ?? '',
  shippable: Boolean(product.shippable),
  adjustableQuantity: Boolean(product.adjustableQuantity),
  customerSetsPrice: Boolean(product.customerSetsPrice),
  subscriptionInterval: product.subscriptionInterval ?? null,
})

export const hasChanges = (current: ProductFields, stored: ProductFields) =>
  (Object.keys(current) as (keyof ProductFields)[]).some(field => current[field] !== stored[field])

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
 * The number of intervals between two payments, such as 3 for "every 3 months". The form has no input for it, but
 * prices that were created on the payment processor's website may have one. It is kept unless the interval is changed.
 */
export const intervalCountOf = ({subscriptionInterval}: ProductFields, product: InitialProduct) =>
  subscriptionInterval === product.subscriptionInterval ? product.subscriptionIntervalCount : undefined

export function subscriptionHelp(current: ProductFields, product: InitialProduct) {
  const {name, price, customerSetsPrice, subscriptionInterval} = current
  const interval = periodTextOf({subscriptionInterval, subscriptionIntervalCount: intervalCountOf(current, product)})
  const amount = customerSetsPrice ? ' their chosen amount' : price && ` $${replaceDecimalComma(price)}`
  return `If a customer purchases ${name ? `"${name}"` : 'this'}, they will be charged${amount} once every ${interval} until they cancel.`
}

/** Adds temporary ids, by which the form identifies the questions. */
export const editableQuestions = (questions: CustomQuestion[] = []) =>
  questions.map((question, n) => blockOf(question, String(Date.now() + n)))

export const storableQuestions = (questions: QuestionBlock[]): CustomQuestion[] | null =>
  questions.length > 0
    ? questions.map(({question, inputType, isRequired, dropdownOptions = null}) => ({
        question,
        inputType,
        isRequired,
        dropdownOptions,
      }))
    : null
