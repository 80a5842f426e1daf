import type {Charge, CheckoutSession, PaymentMethod} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'

/** Name of the purchased item. It is exact once the checkout session has loaded. */
export const purchaseName = ({metadata, description}: Charge, session?: CheckoutSession) =>
  session?.line_items?.data?.[0]?.price?.product?.name || metadata?.productName || description || 'One-time Purchase'

/** "Visa ending in 4242" */
export function paidWith(method?: PaymentMethod | null) {
  const {type, card, us_bank_account} = method ?? {}
  if (type === 'card') return `${capitalize(card?.brand ?? 'card')} ending in ${card?.last4 ?? ''}`
  return type === 'us_bank_account' ? `Bank account ending in ${us_bank_account?.last4 ?? ''}` : 'Other'
}

/** The buyer's answers by question. Empty if the JSON is invalid. */
export function answersIn(questionResponses?: string): [question: string, answer: string][] {
  try {
    const answers: unknown = JSON.parse(questionResponses || '{}')
    if (typeof answers !== 'object' || Array.isArray(answers)) return []
    return Object.entries(answers ?? {}).map(([question, answer]) => [question, String(answer)])
  } catch (error) {
    console.log('The answers of a purchase are unreadable:', error)
    return []
  }
}
