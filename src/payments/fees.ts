import type {TypedSurcharge, VantiloFees} from '#/core/paymentRequests'
import {dollars} from '#/money/amounts'

// Fees and discounts that an app adds to its bills. Amounts are dollars, shares of them fractions: 0.03 is 3 %.

export type FeeSettings = {serviceFee?: TypedSurcharge; achDiscount?: TypedSurcharge}

/** A fee or discount counts above its threshold, not from it on. */
export const applies = (surcharge: TypedSurcharge | null | undefined, amount: number): surcharge is TypedSurcharge =>
  Boolean(surcharge?.enabled) && amount > (surcharge?.thresholdDollarValue || 0)

export const shareOf = (amount: number, {percent}: TypedSurcharge) => amount * (percent ?? 0)

/** What a bill lists for it: whole cents. */
const listed = (amount: number, surcharge?: TypedSurcharge | null) =>
  applies(surcharge, amount) ? rounded(shareOf(amount, surcharge), 2) : 0

/** What the payer pays in the end, as the bill says it. Both are reckoned from the amount itself. */
export function customerTotal(amount: number, method: 'card' | 'ach', {serviceFee, achDiscount}: FeeSettings) {
  const discount = method === 'ach' ? listed(amount, achDiscount) : 0
  return rounded(amount + listed(amount, serviceFee) - discount, 2)
}

type Payers = {
  /** By cash or check. */
  toBePaidOutOfBand: boolean
  allPayByBank: boolean
  nonePayByBank: boolean
}

/** What the server is going to add to bills over these amounts. Each has its own fees, in whole cents. */
export function feePreview(amounts: number[], {serviceFee, achDiscount}: FeeSettings, payers: Payers) {
  const reaches = (surcharge: TypedSurcharge | null | undefined): surcharge is TypedSurcharge =>
    amounts.some(amount => applies(surcharge, amount))
  const line = (name: string, sign: '+' | '-', surcharge: TypedSurcharge) => {
    const shares = amounts.map(amount => listed(amount, surcharge))
    return {
      label: `${name} (${percentText(surcharge.percent, 2)}%):`,
      amount: `${sign} ${dollars(shares.reduce((sum, share) => sum + share, 0))}`,
    }
  }
  const fee = reaches(serviceFee) && serviceFee
  // Whoever pays in cash gets the service fee back, and nothing for a bank account.
  const isCash = payers.toBePaidOutOfBand
  const discount = !isCash && !payers.nonePayByBank && reaches(achDiscount) && achDiscount
  return {
    lines: [
      ...(fee ? [line('Service Fee', '+', fee)] : []),
      ...(fee && isCash ? [line('Cash/Check Discount', '-', fee)] : []),
      ...(discount ? [line(payers.allPayByBank ? 'ACH Discount' : 'Possible ACH Discount', '-', discount)] : []),
    ],
    footnote: discount
      ? "The Service Fee and ACH Discount are fully configurable in your app's Vantilo Payments settings"
      : fee
        ? "The Service Fee is fully configurable in your app's Vantilo Payments settings"
        : undefined,
  }
}

/**
 * Tells that payers without a default way to pay miss a discount; nothing where there is none anyway. `payers` is how
 * many they are, or the first name of a single one.
 */
export function missedDiscount(amount: number, {achDiscount}: FeeSettings, payers: number | string | undefined) {
  if (!applies(achDiscount, amount)) return
  const several = payers === 1 ? '1 person has' : `${payers} people have`
  const who = typeof payers === 'number' ? several : `${payers || 'this person'} has`
  const percent = Math.round(100 * (achDiscount.percent ?? 0))
  return `Note that ${who} not yet set up a default payment method and will therefore not receive your ${percent}% ACH discount on this invoice.`
}

// What the payment processor and the platform take

/** Of payments from a bank account, the processor's own share. */
const achShare = 0.008

const rounded = (value: number, decimals: number) => Number(value.toFixed(decimals))

/** 0.029 as "2.90", or with as many decimals as wanted. */
export const percentText = (fraction: number | null | undefined, decimals: number) =>
  ((fraction ?? 0) * 100).toFixed(decimals)

/** The platform's share of every payment, in percent; 0 where it differs by the way to pay. */
export const overallPercent = ({overallPercent = 0}: VantiloFees = {}) => rounded(overallPercent * 100, 1)

const cardFee = (percent: number, cents: number) => `${rounded(percent, 1)}% + ${cents}¢`

export type FeeLine = {label: string; value: string}

type FeeStatement = {overall: FeeLine[]; invoicing: FeeLine[]} | {overall?: undefined; card: FeeLine[]; ach: FeeLine[]}

/** What payments cost the owner of an app. In the blocks by way to pay, the first line is the heading. */
export function feeStatement(fees: VantiloFees = {}): FeeStatement {
  const percent = overallPercent(fees)
  if (percent > 0) {
    return {
      overall: [
        {label: 'Stripe fee (cards):', value: cardFee(2.9, 30)},
        {label: 'Stripe fee (ACH):', value: '0.8% (max $5)'},
        {label: 'Vantilo fee:', value: `${percent}%`},
      ],
      invoicing: [
        {label: 'Stripe fee for one-time invoices:', value: '0.4%'},
        {label: 'Stripe fee for recurring subscriptions:', value: '0.7%'},
      ],
    }
  }
  const cardPercent = rounded((fees.card?.percent ?? 0) * 100, 1)
  const cardCents = fees.card?.centsPerTransaction ?? 0
  const ach = Math.max(fees.ach?.percentCombinedWithStripe ?? 0, achShare)
  const achMax = Math.max(fees.ach?.maxFeeCentsCombinedWithStripe ?? 0, 500)
  return {
    card: [
      {label: 'Overall Card Fee', value: cardFee(2.9 + cardPercent, 30 + cardCents)},
      {label: 'Stripe Fee:', value: cardFee(2.9, 30)},
      {label: 'Vantilo Fee:', value: `${cardPercent}%${cardCents > 0 ? ` + ${cardCents}¢` : ''}`},
    ],
    ach: [
      {label: 'Overall ACH Fee', value: `${percentText(ach, 1)}% (max $${achMax / 100})`},
      {label: 'Stripe Fee:', value: '0.8%'},
      {label: 'Vantilo Fee:', value: `${rounded((ach - achShare) * 100, 1)}%`},
    ],
  }
}

/** The service fee, in percent, that makes up for the percentage-based costs of payments. */
export const recommendedServiceFee = (fees?: VantiloFees) => rounded(0.7 + overallPercent(fees) + 3, 1)

/** What "Offset Your Fees" fills in, as typed texts. */
export function offsettingFees({overallPercent = 0, card}: VantiloFees = {}) {
  const share = overallPercent > 0 ? overallPercent : (card?.percent ?? 0)
  return {serviceFeePercent: String(rounded(rounded(share * 100, 2) + 3.7, 2)), achDiscountPercent: '3'}
}
