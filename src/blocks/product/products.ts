import type {Answers, QuestionBlock} from '#/core/blocks'
import type {CustomQuestion, Product} from '#/core/paymentRecords'
import {compareTexts} from '#/core/text'
import {centsToDollarString} from '#/money/amounts'
import {periodText} from '#/money/purchases'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

/** All that the app sells: nothing until its own account can take charges and pay out. */
export async function fetchProducts(): Promise<Product[]> {
  if (!Rex.getConfig()?.commerceEnabled) return []
  try {
    const commerce = await Database.fetchCommerce()
    if (!commerce?.config?.stripeConnect?.accountID) return []
    const account = await Database.fetchStripeConnectedAccount()
    if (!account.charges_enabled || !account.payouts_enabled) return []
  } catch (error) {
    console.log('Error fetching commerce. User might not be authenticated.', error)
    return []
  }
  const reply = await Database.fetchStripeConnectedAccountProducts().catch(() => null)
  return Array.isArray(reply?.data) ? reply.data : []
}

/** What a product costs, and how often. */
export function priceText({price, customerSetsPrice, ...product}: ShownProduct) {
  const amount = customerSetsPrice ? 'Customer chooses price' : `$${centsToDollarString(price)}`
  const period = periodOf(product)
  return period ? `${amount}/${period}` : amount
}

/** How long one payment lasts, as "month" or "3 months"; nothing for what is paid once. */
export const periodOf = ({subscriptionInterval: interval, subscriptionIntervalCount: interval_count}: ShownProduct) =>
  interval && periodText({interval, interval_count})

/** Capitals before small letters. */
export const productChoices = (products: Product[]) =>
  products
    .map(product => ({value: product.id, text: `${product.name} • ${priceText(cardOf(product))}`}))
    .sort((a, b) => compareTexts(a.text, b.text))

/** What a card shows of a product. */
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

export type ShownProduct = Partial<ReturnType<typeof cardOf>>

/** What its owner may change. */
export const editableFieldsOf = (product: Product) => ({
  ...cardOf(product),
  productID: product.id,
  adjustableQuantity: product.metadata?.adjustableQuantity === 'true',
  customQuestions: asked(product.metadata?.customQuestions),
})

export type EditableProduct = ReturnType<typeof editableFieldsOf>

/** A seller's question as a form asks it. */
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

/** What a buyer is asked, each question filed under its own text. */
export const questionsOf = ({metadata}: Product) =>
  asked(metadata?.customQuestions).flatMap(each => (each.question ? blockOf(each, each.question) : []))

/** A buyer's answers without those that no question takes any longer. */
export const stillTaken = (questions: QuestionBlock[], answers?: Answers): Answers | undefined =>
  answers &&
  Object.fromEntries(
    Object.entries(answers).filter(([text, answer]) =>
      questions.some(
        ({id, inputType, dropdownOptions = []}) =>
          id === text && (inputType !== 'dropdown' || dropdownOptions.some(option => option === answer)),
      ),
    ),
  )

/** The seller's questions. Unreadable ones are left out: the product can still be bought. */
function asked(json = '[]'): CustomQuestion[] {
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
