import {type Json, RefusedError} from '../../records.ts'
import {idIn, isMap, limitTotalSize, maybeMapIn, stringsIn} from '../body.ts'
import type {Call, Endpoints} from '../contract.ts'
import {hasPrivilege, memberOf} from '../privileges.ts'
import {paymentAccountForAnybody, paymentAccountIfMember, paymentAccountIfPaymentsAdmin} from './access.ts'
import {shopOrder} from './orders.ts'
import {ensureCustomer} from './payers.ts'
import type {Product} from './processor.ts'
import {productIn} from './products.ts'

/**
 * Converts an answer to a text. It may be a single value, or a list of selected options. An option can be a text, or
 * `{text, inputValue}` if the buyer has added something to it.
 */
const answerText = (answer: Json): string =>
  [answer]
    .flat()
    .map(item =>
      stringsIn(isMap(item) ? [item.text, item.inputValue] : [item])
        .filter(Boolean)
        .join(': '),
    )
    .join(', ')

/**
 * The seller's questions. They are JSON text in the product's metadata. Invalid ones are ignored, since sellers can
 * also edit them at the processor.
 */
function questionsOf({metadata}: Product) {
  try {
    const questions: Json = JSON.parse(metadata?.customQuestions ?? '[]')
    return Array.isArray(questions) ? questions.filter(isMap) : []
  } catch {
    return []
  }
}

/**
 * Checks the answers against the current questions: the seller may have changed them since the buyer opened the screen.
 * Answers to questions that were removed are kept.
 */
function mustHaveValidAnswers(product: Product, answers: Record<string, Json>) {
  const questions = questionsOf(product)
  // Two questions with the same text share their answer, so it only has to fit one of them.
  const isValid = (text: string, answer: Json) =>
    questions.some(
      ({question, inputType, dropdownOptions}) =>
        question === text && (inputType !== 'dropdown' || stringsIn(dropdownOptions).some(option => option === answer)),
    )
  const lacksValidAnswer = ({question, isRequired}: Record<string, Json>) => {
    if (typeof question !== 'string' || !question) return false
    const answer = answers[question]
    return answer === undefined || answer === '' ? isRequired === true : !isValid(question, answer)
  }
  if (questions.some(lacksValidAnswer))
    throw new RefusedError('What the seller asks has changed. Please check out again.')
}

function checkOut(call: Call<'productID' | 'questionResponses'>) {
  const account = paymentAccountForAnybody(call)
  const product = productIn(call, account)
  const answers = maybeMapIn(call, 'questionResponses') ?? {}
  limitTotalSize(answers, 10_000)
  mustHaveValidAnswers(product, answers)
  const {records, caller} = call
  const answerTexts = Object.entries(answers).map(([question, answer]) => [question, answerText(answer)])
  const metadata = {questionResponses: JSON.stringify(Object.fromEntries(answerTexts.filter(([, answer]) => answer)))}
  const isMember = caller && memberOf(records, account.appID, caller.uid)
  const buyer = {userID: caller?.uid, customer: isMember ? ensureCustomer(call, account, caller.uid).id : undefined}
  return {success: true, checkoutSessionURL: account.purchases.begin({...buyer, product: product.id, metadata})}
}

export const checkout = {
  'stripe-connected-account-create-checkout-session': checkOut,
  'stripe-connected-account-create-checkout-session-unauthenticated': {who: 'anybody', run: checkOut},
  /** The reply contains the buyer's answers and address, so only the buyer and payments admins may read it. */
  'stripe-connected-account-fetch-checkout-session'(call) {
    const {appID, purchases} = paymentAccountIfMember(call)
    const session = purchases.find(idIn(call, 'checkoutSessionID'))
    const mayRead = session?.userID === call.caller.uid || hasPrivilege(call.records, appID, call.caller, 'Commerce')
    if (!session || !mayRead) throw new RefusedError('There is no such purchase.')
    const {product, metadata, order} = session
    const {name, description = null, default_price: price} = product
    const quantity = order?.quantity ?? 1
    const unit_amount = order ? order.amount / quantity : (price.unit_amount ?? null)
    return {
      success: true,
      session: {
        id: session.id,
        line_items: {data: [{price: {...price, unit_amount, product: {name, description}}, quantity}]},
        metadata,
        shipping_details: order?.shipping_details ?? null,
      },
    }
  },
  'stripe-connected-account-fetch-orders'(call) {
    const account = paymentAccountIfPaymentsAdmin(call)
    // Reversed first, so that the newest order comes first even among those of the same second.
    return account.purchases
      .list()
      .reverse()
      .flatMap(purchase => (purchase.order ? [{purchase, order: purchase.order}] : []))
      .sort((a, b) => b.order.created - a.order.created)
      .map(({purchase, order}) => shopOrder(account, purchase, order))
  },
} satisfies Endpoints
