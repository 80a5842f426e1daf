/*
 * Loads a preview of the next invoice by the subscription's id and shows it in a folding card.
 * Rendering passes a fixed order of checks: nothing if the subscription ends with its period, a
 * skeleton while the read is loading or has failed, nothing if the answer holds no invoice, and
 * only then the card.
 */
import {StyleSheet, View} from 'react-native'
import type {Subscription} from '#/core/paymentRecords'
import {formatCents} from '#/money/amounts'
import {dayOf, shortDayOf} from '#/money/dates'
import {Database} from '#/services/Database'
import {FoldingCard, FoldingCardSkeleton} from '#/ui/FoldingCard'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {DetailRow} from '../details/DetailRow'

/**
 * Used by both the skeleton and the card, so the heading stays the same when the preview arrives.
 */
const title = 'Upcoming Invoice'

/** Previews the next invoice. Hidden if there won't be one. */
export function UpcomingInvoice({subscription}: {subscription: Subscription}) {
  const {id, collection_method, cancel_at_period_end} = subscription
  // Must stay above the early returns, since React needs the same hooks in the same order on each
  // render. Its dependency is the id alone, not the other fields of the subscription.
  const preview = useRead(() => Database.stripeConnectedAccountFetchUpcomingInvoice({subscriptionID: id}), [id])
  if (cancel_at_period_end) return null
  // A failed read also ends here rather than hiding the card; the skeleton gets the whole reading
  // through its wait prop.
  if (preview.isLoading || preview.failure) return <FoldingCardSkeleton title={title} wait={preview} />
  const {success, upcomingInvoice} = preview.value ?? {}
  if (!success || !upcomingInvoice) return null

  const {amount_due, period_end, due_date, lines} = upcomingInvoice
  // Read from the subscription, since the admin may have changed the billing method after the preview was loaded.
  const isCharged = collection_method === 'charge_automatically'
  // The day of the charge or of sending is period_end in both places. Lines are joined into one
  // text, so one line for "Lunch" and one without a description give "Lunch, (No description)".
  return (
    <FoldingCard title={title}>
      <Text style={styles.preview}>
        {`This is a preview of the invoice that will be ${isCharged ? 'charged' : 'sent'} on ${shortDayOf(period_end)}. It doesn't include any services fee or ACH discount that may be added, and it may change if the subscription is updated.`}
      </Text>
      <View>
        <DetailRow label="Amount" value={formatCents(amount_due)} />
        <DetailRow label={`${isCharged ? 'Auto-Charge' : 'Send'} Date`} value={dayOf(period_end)} />
        <DetailRow label="Due Date" value={isCharged ? '' : dayOf(due_date)} />
        <DetailRow
          label="Description"
          value={(lines?.data ?? []).map(({description}) => description || '(No description)').join(', ')}
        />
      </View>
    </FoldingCard>
  )
}

const styles = StyleSheet.create({
  preview: {fontSize: 14, lineHeight: 20, fontStyle: 'italic', color: palette.cardTextMuted},
})
