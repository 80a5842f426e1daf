import type {Answers, QuestionBlock} from '#/core/blocks'
import type {CustomQuestion, Product} from '#/core/paymentRecords'
import {compareStrings} from '#/core/text'
import {centsToDollarString} from '#/money/amounts'
import {periodText} from '#/money/purchases'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

/** The products of the app. Empty if the app can't receive payments yet. */
export async function fetchProducts(): Promise<Product[]> {
  if (!Rex.getConfig()?.commerceEnabled) return []
  try {
    const commerce = await Database.fetchCommerce()
    if (!commerce?.config?.stripeConnect?.accountID) return []
    const account = await Database.fetchStripeConnectedAccount()
    if (!account.charges_enabled || !account.payouts_enabled) return []
  } catch (error) {
    console.log('Error fetching commerce. User might not be authenticated.', error)
    throw error
  }
  const {data} = await Database.fetchStripeConnectedAccountProducts()
  return Array.isArray(data) ? data : []
}

export function priceText({price, customerSetsPrice, ...product}: ProductCardFields) {
  const amount = customerSetsPrice ? 'Customer chooses price' : `$${centsToDollarString(price)}`
  const interval = periodTextOf(product)
  return interval ? `${amount}/${interval}` : amount
}

/** The billing interval of a subscription as text, such as "month" or "3 months". Null for one-time payments. */
export const periodTextOf = ({
  subscriptionInterval: interval,
  subscriptionIntervalCount: interval_count,
}: ProductCardFields) => interval && periodText({interval, interval_count})

/** The products for a dropdown. They are sorted by character code, so capital letters come first. */
export const productChoices = (products: Product[]) =>
  products
    .map(product => ({value: product.id, text: `${product.name} • ${priceText(cardOf(product))}`}))
    .sort((a, b) => compareStrings(a.text, b.text))

/** The details that a product card shows. */
export const cardOf = ({active, name, description, shippable, images, default_price: price}: Product) => ({
  isArchived: active === false,
  name,
  description: description ?? undefined,
  shippable: Boolean(shippable),
  image: images?.[0],
  /** In cents. */
  price: price?.unit_amount ?? 0,
  customerSetsPrice: Boolean(price?.custom_unit_amount),
  subscriptionInterval: price?.recurring?.interval ?? null,
  subscriptionIntervalCount: price?.recurring?.interval_count,
})

export type ProductCardFields = Partial<ReturnType<typeof cardOf>>

/** The details that the seller can edit. */
export const editableFieldsOf = (product: Product) => ({
  ...cardOf(product),
  productID: product.id,
  adjustableQuantity: product.metadata?.adjustableQuantity === 'true',
  customQuestions: parseQuestions(product.metadata?.customQuestions),
})

export type EditableProduct = ReturnType<typeof editableFieldsOf>

/** Converts a seller's question to a question of a form. */
export const blockOf = (
  {question, inputType, isRequired, dropdownOptions}: CustomQuestion,
  id: string,
): QuestionBlock => ({
  type: 'form_question',
  id,
  question,
  inputType,
  isRequired,
  dropdownOptions: dropdownOptions ?? undefined,
})

/** The questions to the buyer. The id of a question is its text, which the seller sees in the order. */
export const questionsOf = ({metadata}: Product) =>
  parseQuestions(metadata?.customQuestions).flatMap(each => (each.question ? blockOf(each, each.question) : []))

/** The buyer's answers without those whose question or selected option no longer exists. */
export const keepValidAnswers = (questions: QuestionBlock[], answers?: Answers): Answers | undefined =>
  answers &&
  Object.fromEntries(
    Object.entries(answers).filter(([text, answer]) =>
      questions.some(
        ({id, inputType, dropdownOptions = []}) =>
          id === text && (inputType !== 'dropdown' || dropdownOptions.some(option => option === answer)),
      ),
    ),
  )

/** Parses the seller's questions. Invalid ones are skipped, so that the product can still be bought. */
function parseQuestions(json = '[]'): CustomQuestion[] {
  try {
    const questions: unknown = JSON.parse(json)
    return Array.isArray(questions) ? questions.filter(isQuestion) : []
  } catch {
    return []
  }
}

const isText = (value: unknown) => typeof value === 'string'

const isQuestion = (stored: CustomQuestion | null) =>
  stored !== null && isText(stored.question ?? '') && [stored.dropdownOptions ?? []].flat().every(isText)
