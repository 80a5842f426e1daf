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
import {useReturn} from '#/ui/useReturn'
import {DetailAction} from '../details/DetailAction'
import {OwnChildren} from './OwnChildren'
import {OwnPaymentProfile} from './OwnPaymentProfile'
import {PayerList} from './PayerList'
import {useBillNews} from './useBillNews'
import {useOwnFamily} from './useOwnFamily'

/** What a member owes, pays regularly and has paid in this app. */
export function PaymentsCustomerDashboard({route}: ScreenProps<'paymentsCustomerDashboard'>) {
  const given = route?.params?.stripeCustomer
  // The home screen hands over what it read when it opened. There may be a new way to pay since.
  const newest = useRead(() => fetchOwnCustomer({createCustomerIfDoesntExist: true}), [])
  const customer = newest.value ?? given

  return (
    <ScreenContainer title="Billing & Payments" outerStyle={styles.page} wait={given ? undefined : newest}>
      {customer ? <Billing customer={customer} refreshCustomer={newest.refresh} /> : null}
    </ScreenContainer>
  )
}

type Props = {customer: Customer; refreshCustomer: () => Promise<void>}

const log = (action: string) => Analytics.logEvent(`touch_paymentsCustomerDashboard_${action}`)

/** In whose words everything is listed. */
const payer = {isPayer: true}

const firstInvoices = 20
const firstPayments = 10

function Billing({customer, refreshCustomer}: Props) {
  const navigation = useNavigation()
  const stripeCustomerID = customer.id
  const family = useOwnFamily()
  const ownChildren = family.children.value ?? {}
  const [paidHere, setPaidHere] = useState<string[]>([])

  // All of them: the server lists the newest first, and the oldest may be due first.
  const invoices = useRead(async () => {
    return (await Database.stripeConnectedAccountFetchAllInvoices({unpaidOnly: true, stripeCustomerID})).invoices
  }, [stripeCustomerID])
  const [showsAllInvoices, setShowsAllInvoices] = useState(false)
  const due = (invoices.value ?? []).filter(({id}) => !paidHere.includes(id)).sort(byDueDate(payer))
  const subscriptions = useRead(async () => {
    return (await Database.stripeConnectedAccountFetchSubscriptions({stripeCustomerID})).subscriptions
  }, [stripeCustomerID])
  /** Null once somebody wants to see all of them. */
  const paymentLimit = useRef<number | null>(firstPayments)
  const payments = useRead(async () => {
    const limit = paymentLimit.current
    return {...(await Database.stripeConnectedAccountFetchPaymentHistory({stripeCustomerID, limit})), limit}
  }, [stripeCustomerID])
  const paid = payments.value?.allCharges ?? []
  const purchases = useRead(fetchOwnOrders, [])
  const orders = purchases.value ?? []

  // Much changes elsewhere: bills are paid and subscriptions ended on other pages, refused bills are charged again as soon
  // as there is a new way to pay, and the office chooses who pays for a child.
  const refresh = () => {
    const readings = [invoices, subscriptions, payments, family.payers]
    void Promise.all([refreshCustomer(), ...readings.map(reading => reading.refresh())])
  }
  useReturn(refresh)
  useBillNews(refresh)

  const openInvoice = (invoice: Invoice) =>
    navigation.push('paymentsCustomerInvoiceDetails', {
      invoice,
      customerProfile: customer,
      isPaidInvoice: isPaid(invoice),
      onPaymentSuccess: () => {
        setPaidHere(ids => [...ids, invoice.id])
        void payments.refresh()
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
      return payments.again()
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

const styles = StyleSheet.create({page: {backgroundColor: palette.ground}})
