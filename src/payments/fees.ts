import type {EnteredFeeOrDiscount, VantiloFees} from '#/core/paymentRequests'
import {formatDollars} from '#/money/amounts'

// Fees and discounts that an app adds to its invoices. Amounts are in dollars, percentages are fractions: 0.03 is 3 %.
// ACH payments are made from a bank account.

export type FeeSettings = {serviceFee?: EnteredFeeOrDiscount; achDiscount?: EnteredFeeOrDiscount}

/** Whether a fee or discount applies to this amount. The amount has to be above the threshold, not equal to it. */
export const applies = (
  feeOrDiscount: EnteredFeeOrDiscount | null | undefined,
  amount: number,
): feeOrDiscount is EnteredFeeOrDiscount =>
  Boolean(feeOrDiscount?.enabled) && amount > (feeOrDiscount?.thresholdDollarValue || 0)

export const shareOf = (amount: number, {percent}: EnteredFeeOrDiscount) => amount * (percent ?? 0)

/** The amount of this fee or discount on an invoice, rounded to cents. */
const lineAmount = (amount: number, feeOrDiscount?: EnteredFeeOrDiscount | null) =>
  applies(feeOrDiscount, amount) ? rounded(shareOf(amount, feeOrDiscount), 2) : 0

/** What the payer pays, as on the invoice. The fee and the discount are both calculated from the original amount. */
export function customerTotal(amount: number, method: 'card' | 'ach', {serviceFee, achDiscount}: FeeSettings) {
  const discount = method === 'ach' ? lineAmount(amount, achDiscount) : 0
  return rounded(amount + lineAmount(amount, serviceFee) - discount, 2)
}

type Payers = {
  /** The invoice is paid by cash or check. */
  toBePaidOutOfBand: boolean
  allPayByBank: boolean
  nonePayByBank: boolean
}

/**
 * Previews the fees and discounts that the server adds to invoices for these amounts. They are calculated for each
 * invoice, and rounded to cents.
 */
export function feePreview(amounts: number[], {serviceFee, achDiscount}: FeeSettings, payers: Payers) {
  const appliesToAny = (
    feeOrDiscount: EnteredFeeOrDiscount | null | undefined,
  ): feeOrDiscount is EnteredFeeOrDiscount => amounts.some(amount => applies(feeOrDiscount, amount))
  const line = (name: string, sign: '+' | '-', feeOrDiscount: EnteredFeeOrDiscount) => {
    const shares = amounts.map(amount => lineAmount(amount, feeOrDiscount))
    return {
      label: `${name} (${percentText(feeOrDiscount.percent, 2)}%):`,
      amount: `${sign} ${formatDollars(shares.reduce((sum, share) => sum + share, 0))}`,
    }
  }
  const fee = appliesToAny(serviceFee) && serviceFee
  // Payers who use cash or checks get the service fee back, but no ACH discount.
  const isCash = payers.toBePaidOutOfBand
  const discount = !isCash && !payers.nonePayByBank && appliesToAny(achDiscount) && achDiscount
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
 * Says that payers without a default payment method miss the ACH discount. Undefined if there is no discount on this
 * amount. `payers` is the number of these payers. For an invoice to one person, it is the person's first name.
 */
export function missedDiscount(amount: number, {achDiscount}: FeeSettings, payers: number | string | undefined) {
  if (!applies(achDiscount, amount)) return
  const counted = payers === 1 ? '1 person has' : `${payers} people have`
  const who = typeof payers === 'number' ? counted : `${payers || 'this person'} has`
  const percent = Math.round(100 * (achDiscount.percent ?? 0))
  return `Note that ${who} not yet set up a default payment method and will therefore not receive your ${percent}% ACH discount on this invoice.`
}

// Fees of the payment processor and the platform

/** The processor's own fee for bank payments (ACH). */
const achShare = 0.008

const rounded = (value: number, decimals: number) => Number(value.toFixed(decimals))

/** Formats a fraction as a percentage: 0.029 with two decimals is "2.90". */
export const percentText = (fraction: number | null | undefined, decimals: number) =>
  ((fraction ?? 0) * 100).toFixed(decimals)

/** The platform's fee on every payment, in percent. 0 if it depends on the payment method. */
export const platformFeeInPercent = ({overallPercent = 0}: VantiloFees = {}) => rounded(overallPercent * 100, 1)

const cardFee = (percent: number, cents: number) => `${rounded(percent, 1)}% + ${cents}¢`

export type FeeLine = {label: string; value: string}

type FeeStatement = {overall: FeeLine[]; invoicing: FeeLine[]} | {overall?: undefined; card: FeeLine[]; ach: FeeLine[]}

/** The fees that the app's owner pays. The first line of `card` and of `ach` is the heading of that list. */
export function feeStatement(fees: VantiloFees = {}): FeeStatement {
  const percent = platformFeeInPercent(fees)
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

/**
 * The service fee, in percent, that covers the percentage-based fees: the platform's fee, about 3 % for cards and 0.7 %
 * for subscriptions.
 */
export const recommendedServiceFee = (fees?: VantiloFees) => rounded(0.7 + platformFeeInPercent(fees) + 3, 1)

/** The values that the button "Offset Your Fees" enters into the form, as texts. */
export function offsettingFees({overallPercent = 0, card}: VantiloFees = {}) {
  const share = overallPercent > 0 ? overallPercent : (card?.percent ?? 0)
  return {serviceFeePercent: String(rounded(rounded(share * 100, 2) + 3.7, 2)), achDiscountPercent: '3'}
}
