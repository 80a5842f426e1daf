import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {openPayment} from '#/money/openPayment'
import {useSchoolChildren} from '#/people/useSchoolChildren'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'
import {combineReads, useRead} from '#/ui/reading'
import {Style} from '#/ui/Style'
import {helpDialog} from '../helpDialog'
import {listLag} from '../listLag'
import {useRequestProcessorSession} from '../useRequestProcessorSession'
import {CardPage} from './CardPage'
import {FlaggedPaymentsLink} from './FlaggedPaymentsLink'
import {ongoingSubscriptionKind, paymentKind, unpaidInvoiceKind} from './kinds'
import {recordCard} from './recordCard'
import {TryNewBillingBanner} from './TryNewBillingBanner'
import {useRecords} from './useRecords'
import {useTotalDue} from './useTotalDue'

const pageSize = 3

/** All of billing on one screen: open invoices, subscriptions and the payment history. */
export function CommerceBilling({navigation, route}: ScreenProps<'commerceBilling'>) {
  const {wrenfieldIsConnected = false} = route?.params ?? {}
  // Only the request is required. Nothing here uses the session.
  useRequestProcessorSession()
  const childrenByID = useSchoolChildren()
  const due = useTotalDue()
  const isDueKnown = due.total.value !== undefined
  // The total of all payments. It is loaded after the total of the open invoices, and again after each reload of that
  // total, since `isDueKnown` is false meanwhile.
  const paid = useRead(
    async () => (isDueKnown ? Database.stripeConnectedAccountFetchChargesAnalytics() : undefined),
    [isDueKnown],
  )
  const invoices = useRecords(unpaidInvoiceKind, pageSize)
  const subscriptions = useRecords(ongoingSubscriptionKind, pageSize)
  const history = useRecords(paymentKind, pageSize)

  /**
   * Reloads all three lists, since one payment can change each of them. If a list showed all its records, it goes back
   * to the first page, since all records may cover many years. Only these lists stay complete:
   * - the open invoices
   * - the list to which the admin returns (`from`)
   */
  const reload = (from?: object, delay = 0) => {
    for (const list of [invoices, subscriptions, history]) {
      list.load({isComplete: list.isComplete && (list === invoices || list === from), delay})
    }
    due.reload(delay)
  }
  // The payment processor's lists may lack a new invoice for a few seconds, so they are reloaded later.
  const billSomeone = () => navigation.push('commerceBillSomeone', {onInvoiceCreated: () => reload(undefined, listLag)})
  const parts = [
    ...recordCard({
      title: 'Outstanding Payments',
      kind: unpaidInvoiceKind,
      records: invoices,
      childrenByID,
      total: {label: 'Total Outstanding', cents: due.total.value, wait: due.total},
      viewAllEvent: 'touch_commerceBilling_viewAllUnpaidInvoices',
      onOpen: invoice => navigation.push('commerceInvoiceDetails', {invoice, onInvoiceUpdated: () => reload()}),
    }),
    {key: 'flagged', content: <FlaggedPaymentsLink screen="commerceBilling" />},
    ...recordCard({
      title: 'Active Subscriptions',
      kind: ongoingSubscriptionKind,
      records: subscriptions,
      childrenByID,
      viewAllEvent: 'touch_commerceBilling_viewAllSubscriptions',
      onOpen: subscription =>
        navigation.push('commerceSubscriptionDetails', {
          subscription,
          onSubscriptionUpdated: () => reload(subscriptions),
        }),
    }),
    ...recordCard({
      title: 'Payment History',
      kind: paymentKind,
      records: history,
      childrenByID,
      total: {label: 'Total Received', cents: paid.value?.totalEarnings, wait: combineReads([due.total, paid])},
      viewAllEvent: 'touch_commerceBilling_viewAllPaymentHistory',
      onOpen: entry => openPayment(entry, navigation, () => reload(history)),
    }),
  ]
  return (
    <CardPage
      title={wrenfieldIsConnected ? 'Billing – Legacy' : 'Billing & Invoices'}
      help={helpDialog('billing', 'billing')}
      parts={parts}
      top={
        <>
          {wrenfieldIsConnected ? (
            <TryNewBillingBanner
              onPress={() => {
                Analytics.logEvent('touch_commerceBilling_tryNewVersion')
                navigation.push('commerceBillingTable')
              }}
            />
          ) : null}
          <View style={Style.get('card')}>
            <Button text="Bill Someone" color={palette.green} textStyle={styles.bill} onPress={billSomeone} />
          </View>
        </>
      }
    />
  )
}

const styles = StyleSheet.create({bill: {fontWeight: 'bold'}})
