/*
 * Shows a draft invoice's charges, coupon, total and previewed fees, worked out from the props on
 * each render. The items are split into one-time and recurring ones, because the two kinds are
 * billed on separate invoices. The same helpers give the totals with and without the coupon, and
 * the items and the coupon also feed the fee preview. Nothing is stored here, so a change in the
 * draft reaches the figures at the next render.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {InvoiceDraft} from '#/core/billing'
import type {CommerceConfig} from '#/data/commerce'
import {formatDollars} from '#/money/amounts'
import {palette} from '#/ui/palette'
import {asTextOnTint} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {couponValue} from '../coupons'
import {feePreview} from '../fees'
import {billingIntervalOf, isOneTime, isRecurring} from './items'
import {scheduleOf} from './schedule'
import {amountsPerInvoice, billedAmounts, calculateDiscountedTotal, calculateTotal} from './totals'

/**
 * The fields of banks are spread into the options of feePreview, so renaming one here changes what
 * that function receives.
 */
type Props = {draft: InvoiceDraft; fees: CommerceConfig; banks: {allPayByBank: boolean; nonePayByBank: boolean}}

/** Previews what each account will be billed, including the fees that the server adds. */
export function InvoiceSummary({draft, fees, banks}: Props) {
  // "Out of band" means by cash or check.
  const {items, coupon, toBePaidOutOfBand} = draft
  // These two lists decide which charge lines appear: a kind without items gets no line. Their own
  // totals are taken without the coupon, whose effect shows in Discount and in the total amount.
  const oneTime = items.filter(isOneTime)
  const recurring = items.filter(isRecurring)
  const total = calculateDiscountedTotal(items, coupon)
  const preview = feePreview(billedAmounts(items, coupon), fees, {toBePaidOutOfBand, ...banks})
  // Undefined if there are no recurring items, which hides the whole recurring block. Otherwise
  // the interval of the first recurring item stands for all of them, so the sentence fits only
  // while they share one interval.
  const schedule = recurring[0] && scheduleOf(draft, billingIntervalOf(recurring[0]))

  return (
    <View style={styles.box}>
      <Text role="heading" style={styles.title}>
        Invoice Summary
      </Text>
      {oneTime.length > 0 ? (
        <Line label="One-time charge:" value={formatDollars(Number(calculateTotal(oneTime)))} />
      ) : null}
      {schedule ? (
        <>
          <Line label="Recurring charge:" value={`$${calculateTotal(recurring)}`} />
          <Text style={styles.schedule}>{schedule.sentence}</Text>
          {draft.end ? <Line label="Total billing cycles:" value={schedule.cycles ?? ''} /> : null}
        </>
      ) : null}
      {coupon ? <Discount {...draft} coupon={coupon} /> : null}
      <View style={styles.total}>
        <Text style={styles.totalText}>Total amount:</Text>
        <Text style={styles.totalText}>${total}</Text>
      </View>
      {schedule && oneTime.length > 0 ? (
        <Text style={styles.schedule}>The one-time and the recurring items are billed apart, on two invoices.</Text>
      ) : null}
      {preview.lines.map(({label, amount}) => (
        <View key={label} style={styles.line}>
          <Text style={styles.small}>{label}</Text>
          <Text style={styles.small}>{amount}</Text>
        </View>
      ))}
      {preview.footnote ? <Text style={styles.footnote}>{preview.footnote}</Text> : null}
    </View>
  )
}

/**
 * The caller spreads the whole draft and then passes the coupon again. That second one has been
 * checked, so the type here can leave out null.
 */
function Discount({items, coupon}: InvoiceDraft & {coupon: NonNullable<InvoiceDraft['coupon']>}) {
  const {id, name} = coupon
  // The total without the coupon.
  const subtotal = calculateDiscountedTotal(items)
  const value = couponValue(coupon)
  // Either amount can be missing, and then its line is left out.
  const {oneTime, recurring} = amountsPerInvoice(items, coupon)
  // The saving is the difference between the two totals, so it agrees with the struck subtotal and
  // the final total. With 50.00 before and 45.00 after the coupon, 5 is formatted, and the minus
  // sign is put in front when the line is drawn.
  const saved = Number(subtotal) - Number(calculateDiscountedTotal(items, coupon))
  return (
    <>
      <Line label="Subtotal:" value={<Text style={styles.struck}>${subtotal}</Text>} />
      <View style={styles.discount}>
        <Text style={styles.label}>Applied Discount:</Text>
        <Text style={styles.label}>
          {name || id}
          {value ? ` (${value} off)` : null}
        </Text>
        <Line isGreen label="Total discount:" value={`-${formatDollars(saved)}`} />
        {oneTime ? <Line isGreen label="Discounted one-time charge:" value={`$${oneTime}`} /> : null}
        {recurring ? <Line isGreen label="Discounted recurring charge:" value={`$${recurring}`} /> : null}
      </View>
    </>
  )
}

/**
 * The value may be an element as well as a string: the struck subtotal is a nested text with its
 * own weight and color.
 */
const Line = ({label, value, isGreen}: {label: string; value: ReactNode; isGreen?: boolean}) => (
  <View style={styles.line}>
    <Text style={styles.label}>{label}</Text>
    <Text style={[styles.value, isGreen && styles.green]}>{value}</Text>
  </View>
)

/**
 * Labels may shrink and wrap, but values may not, so a long label doesn't squeeze the amount
 * beside it.
 */
const styles = StyleSheet.create({
  box: {gap: 10, padding: 16, borderRadius: 12, backgroundColor: palette.paleBackground},
  title: {fontSize: 17, fontWeight: '600', color: palette.cardTitle},
  line: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'baseline', gap: 12},
  label: {flexShrink: 1, fontSize: 15, color: palette.cardText},
  value: {fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  green: {color: asTextOnTint(palette.green)},
  struck: {fontWeight: 'normal', textDecorationLine: 'line-through', color: palette.cardTextMuted},
  schedule: {fontSize: 14, lineHeight: 20, fontStyle: 'italic', color: palette.cardText},
  discount: {
    gap: 8,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: palette.border,
  },
  total: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingTop: 10,
    borderTopWidth: 1,
    borderTopColor: palette.borderStrong,
  },
  totalText: {fontSize: 17, fontWeight: 'bold', color: palette.cardTitle},
  small: {flexShrink: 1, fontSize: 13, color: palette.cardTextMuted},
  footnote: {fontSize: 12, fontStyle: 'italic', textAlign: 'right', color: palette.cardTextMuted},
})
