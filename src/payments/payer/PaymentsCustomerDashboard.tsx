import {useRef, useState} from 'react'
import {StyleSheet} from 'react-native'
import type {Customer, HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import type {ScreenProps} from '#/core/routes'
import {byDueDate, dueEntry, paidEntry, planEntry} from '#/money/entries'
import {fetchOwnCustomer} from '#/money/ownCustomer'
import {asRecord, childIDOf} from '#/money/purchases'
import {isPaid} from '#/money/states'
import {fetchOwnOrders} from '#/people/ownOrders'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {palette} from '#/ui/palette'
import {allOf, useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useNavigation} from '#/ui/useNavigation'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {DetailAction} from '../details/DetailAction'
import {OwnChildren} from './OwnChildren'
import {OwnPaymentProfile} from './OwnPaymentProfile'
import {PayerList} from './PayerList'
import {useInvoiceNews} from './useInvoiceNotifications'
import {useOwnFamily} from './useOwnFamily'

/** A member's open invoices, subscriptions and past payments in this app. */
export function PaymentsCustomerDashboard({route}: ScreenProps<'paymentsCustomerDashboard'>) {
  const given = route?.params?.stripeCustomer
  // The home screen passes the customer that it has loaded. There may be a new payment method since.
  const newest = useRead(() => fetchOwnCustomer({createCustomerIfDoesntExist: true}), [])
  const customer = newest.value ?? given

  return (
    <ScreenContainer title="Billing & Payments" outerStyle={styles.page} wait={given ? undefined : newest}>
      {customer ? <Billing customer={customer} refreshCustomer={newest.refetchSilently} /> : null}
    </ScreenContainer>
  )
}

type Props = {customer: Customer; refreshCustomer: () => Promise<void>}

const log = (action: string) => Analytics.logEvent(`touch_paymentsCustomerDashboard_${action}`)

/** Entries are worded for the payer, not for admins. */
const payer = {isPayer: true}

const firstInvoices = 20
const firstPayments = 10

function Billing({customer, refreshCustomer}: Props) {
  const navigation = useNavigation()
  const stripeCustomerID = customer.id
  const family = useOwnFamily()
  const ownChildren = family.children.value ?? {}
  const [paidHere, setPaidHere] = useState<string[]>([])

  // Load all of them: the server returns the newest first, but the oldest may be due first.
  const invoices = useRead(async () => {
    return (await Database.stripeConnectedAccountFetchAllInvoices({unpaidOnly: true, stripeCustomerID})).invoices
  }, [stripeCustomerID])
  const [showsAllInvoices, setShowsAllInvoices] = useState(false)
  const due = (invoices.value ?? []).filter(({id}) => !paidHere.includes(id)).sort(byDueDate(payer))
  const subscriptions = useRead(async () => {
    return (await Database.stripeConnectedAccountFetchSubscriptions({stripeCustomerID})).subscriptions
  }, [stripeCustomerID])
  /** Null once the member has asked for all payments. */
  const paymentLimit = useRef<number | null>(firstPayments)
  const payments = useRead(async () => {
    const limit = paymentLimit.current
    return {...(await Database.stripeConnectedAccountFetchPaymentHistory({stripeCustomerID, limit})), limit}
  }, [stripeCustomerID])
  const paid = payments.value?.allCharges ?? []
  const purchases = useRead(fetchOwnOrders, [])
  const orders = purchases.value ?? []

  // These records also change elsewhere: invoices are paid and subscriptions canceled on other pages, refused invoices
  // are charged again as soon as there is a new payment method, and admins assign the payers of children.
  const refresh = () => {
    const readings = [invoices, subscriptions, payments, family.payers]
    void Promise.all([refreshCustomer(), ...readings.map(reading => reading.refetchSilently())])
  }
  useOnRefocus(refresh)
  useInvoiceNews(refresh)

  const openInvoice = (invoice: Invoice) =>
    navigation.push('paymentsCustomerInvoiceDetails', {
      invoice,
      customerProfile: customer,
      isPaidInvoice: isPaid(invoice),
      onPaymentSuccess: () => {
        setPaidHere(ids => [...ids, invoice.id])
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
      const invoice = entry.type ? entry : asRecord(entry.invoice)
      if (invoice) openInvoice(invoice)
      else if (!entry.type) navigation.push('paymentsCustomerChargeDetails', {charge: entry})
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
      <PayerList
        title="Invoices Due"
        icon="receipt-long"
        wait={invoices}
        entries={showsAllInvoices ? due : due.slice(0, firstInvoices)}
        textsOf={invoice => dueEntry(invoice, payer)}
        empty="No invoices due"
        ownChildren={ownChildren}
        onOpen={open.invoice}
      >
        {!showsAllInvoices && due.length > firstInvoices ? (
          <DetailAction text="View All Invoices" onPress={viewAll.invoices} />
        ) : null}
      </PayerList>
      <PayerList
        title="Subscriptions"
        icon="autorenew"
        wait={subscriptions}
        entries={subscriptions.value ?? []}
        textsOf={subscription => planEntry(subscription, payer)}
        empty="No active subscriptions"
        ownChildren={ownChildren}
        onOpen={open.subscription}
      />
      <PayerList
        title="Payment History"
        icon="history"
        wait={paid.length > 0 ? payments : allOf([payments, purchases])}
        entries={paid}
        textsOf={entry => paidEntry(entry, payer)}
        empty="No payment history"
        ownChildren={ownChildren}
        onOpen={open.payment}
      >
        {paid.length > 0 && payments.value?.limit ? (
          <DetailAction text="View All Payments" onPress={viewAll.payments} />
        ) : null}
        {paid.length === 0 && orders.length > 0 ? (
          <DetailAction text="View Order History" onPress={viewAll.orders} />
        ) : null}
      </PayerList>
    </>
  )
}

const styles = StyleSheet.create({page: {backgroundColor: palette.cardBackground}})
