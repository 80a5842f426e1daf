import {useRef, useState} from 'react'
import {StyleSheet} from 'react-native'
import type {Customer, HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import type {ScreenProps} from '#/core/routes'
import {byDueDate, invoiceEntryTexts, paymentEntryTexts, subscriptionEntryTexts} from '#/money/entries'
import {fetchOwnCustomer} from '#/money/ownCustomer'
import {childIDOf, isManuallyPaidInvoice, recordIfExpanded} from '#/money/purchases'
import {isPaid} from '#/money/states'
import {fetchOwnOrders} from '#/people/ownOrders'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {palette} from '#/ui/palette'
import {combineReads, useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useNavigation} from '#/ui/useNavigation'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {DetailAction} from '../details/DetailAction'
import {EntryListCard} from './EntryListCard'
import {OwnChildren} from './OwnChildren'
import {OwnPaymentProfile} from './OwnPaymentProfile'
import {useInvoiceNotifications} from './useInvoiceNotifications'
import {useOwnFamily} from './useOwnFamily'

/** A member's open invoices, subscriptions and past payments in this app. */
export function PaymentsCustomerDashboard({route}: ScreenProps<'paymentsCustomerDashboard'>) {
  const passedCustomer = route?.params?.stripeCustomer
  // The home screen passes the customer record that it has loaded, so this screen opens at once. The record is loaded
  // again, since the payment method may have changed.
  const loadedCustomer = useRead(() => fetchOwnCustomer({createCustomerIfDoesntExist: true}), [])
  const customer = loadedCustomer.value ?? passedCustomer

  return (
    <ScreenContainer
      title="Billing & Payments"
      outerStyle={styles.page}
      wait={passedCustomer ? undefined : loadedCustomer}
    >
      {customer ? <Billing customer={customer} refreshCustomer={loadedCustomer.refetchSilently} /> : null}
    </ScreenContainer>
  )
}

type Props = {customer: Customer; refreshCustomer: () => Promise<void>}

const log = (action: string) => Analytics.logEvent(`touch_paymentsCustomerDashboard_${action}`)

/** Entries are worded and sorted for the payer, not for admins. */
const forPayer = {isPayer: true}

const initialInvoiceCount = 20
const initialPaymentCount = 10

function Billing({customer, refreshCustomer}: Props) {
  const navigation = useNavigation()
  const stripeCustomerID = customer.id
  const family = useOwnFamily()
  const ownChildren = family.children.value ?? {}
  const [paidInvoiceIDs, setPaidInvoiceIDs] = useState<string[]>([])

  // Load all open invoices: the server returns the newest first, but the oldest may be due first.
  const invoices = useRead(async () => {
    return (await Database.stripeConnectedAccountFetchAllInvoices({unpaidOnly: true, stripeCustomerID})).invoices
  }, [stripeCustomerID])
  const [showsAllInvoices, setShowsAllInvoices] = useState(false)
  const dueInvoices = (invoices.value ?? []).filter(({id}) => !paidInvoiceIDs.includes(id)).sort(byDueDate(forPayer))
  const subscriptions = useRead(async () => {
    return (await Database.stripeConnectedAccountFetchSubscriptions({stripeCustomerID})).subscriptions
  }, [stripeCustomerID])
  /** How many payments to load. Null means all: the member has tapped "View All Payments". */
  const paymentLimit = useRef<number | null>(initialPaymentCount)
  const payments = useRead(async () => {
    const limit = paymentLimit.current
    return {...(await Database.stripeConnectedAccountFetchPaymentHistory({stripeCustomerID, limit})), limit}
  }, [stripeCustomerID])
  const pastPayments = payments.value?.allCharges ?? []
  const purchases = useRead(fetchOwnOrders, [])
  const orders = purchases.value ?? []

  // These records also change elsewhere:
  // - Invoices are paid and subscriptions canceled on other pages.
  // - Invoices whose payment was refused are charged again as soon as there is a new payment method.
  // - Admins assign the payers of children.
  const refresh = () => {
    const readings = [invoices, subscriptions, payments, family.payers]
    void Promise.all([refreshCustomer(), ...readings.map(read => read.refetchSilently())])
  }
  useOnRefocus(refresh)
  useInvoiceNotifications(refresh)

  const openInvoice = (invoice: Invoice) =>
    navigation.push('paymentsCustomerInvoiceDetails', {
      invoice,
      customerProfile: customer,
      isPaidInvoice: isPaid(invoice),
      onPaymentSuccess: () => {
        setPaidInvoiceIDs(ids => [...ids, invoice.id])
        void payments.refetchSilently()
      },
    })

  const open = {
    invoice(invoice: Invoice) {
      log('viewInvoice')
      openInvoice(invoice)
    },
    subscription(subscription: Subscription) {
      log('viewSubscription')
      navigation.push('paymentsCustomerSubscriptionDetails', {
        subscription,
        child: ownChildren[childIDOf(subscription) ?? ''],
      })
    },
    payment(entry: HistoryEntry) {
      log('viewPayment')
      const invoice = isManuallyPaidInvoice(entry) ? entry : recordIfExpanded(entry.invoice)
      if (invoice) openInvoice(invoice)
      else if (!isManuallyPaidInvoice(entry)) navigation.push('paymentsCustomerChargeDetails', {charge: entry})
    },
  }
  const viewAll = {
    invoices() {
      log('viewAllInvoices')
      setShowsAllInvoices(true)
    },
    payments() {
      log('viewAllPayments')
      paymentLimit.current = null
      return payments.refetch()
    },
    orders() {
      log('viewOrderHistory')
      navigation.push('paymentsCustomerOrderHistory', {commerceOrders: orders})
    },
  }
  return (
    <>
      <OwnPaymentProfile customer={customer} onReturn={refresh} />
      <OwnChildren family={family} />
      <EntryListCard
        title="Invoices Due"
        icon="receipt-long"
        wait={invoices}
        entries={showsAllInvoices ? dueInvoices : dueInvoices.slice(0, initialInvoiceCount)}
        textsOf={invoice => invoiceEntryTexts(invoice, forPayer)}
        empty="No invoices due"
        ownChildren={ownChildren}
        onOpen={open.invoice}
      >
        {!showsAllInvoices && dueInvoices.length > initialInvoiceCount ? (
          <DetailAction text="View All Invoices" onPress={viewAll.invoices} />
        ) : null}
      </EntryListCard>
      <EntryListCard
        title="Subscriptions"
        icon="autorenew"
        wait={subscriptions}
        entries={subscriptions.value ?? []}
        textsOf={subscription => subscriptionEntryTexts(subscription, forPayer)}
        empty="No active subscriptions"
        ownChildren={ownChildren}
        onOpen={open.subscription}
      />
      <EntryListCard
        title="Payment History"
        icon="history"
        wait={pastPayments.length > 0 ? payments : combineReads([payments, purchases])}
        entries={pastPayments}
        textsOf={entry => paymentEntryTexts(entry, forPayer)}
        empty="No payment history"
        ownChildren={ownChildren}
        onOpen={open.payment}
      >
        {pastPayments.length > 0 && payments.value?.limit ? (
          <DetailAction text="View All Payments" onPress={viewAll.payments} />
        ) : null}
        {pastPayments.length === 0 && orders.length > 0 ? (
          <DetailAction text="View Order History" onPress={viewAll.orders} />
        ) : null}
      </EntryListCard>
    </>
  )
}

const styles = StyleSheet.create({page: {backgroundColor: palette.paleBackground}})
