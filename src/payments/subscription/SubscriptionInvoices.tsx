import {useState} from 'react'
import {View} from 'react-native'
import type {Invoice} from '#/core/paymentRecords'
import {exactAmount} from '#/money/amounts'
import {nearDayOf} from '#/money/dates'
import {EntryRow} from '#/money/EntryRow'
import {MoreToggle} from '#/money/MoreToggle'
import {firstLineOf} from '#/money/purchases'
import {isOverdue} from '#/money/states'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {FoldingCard, FoldingCardSkeleton} from '#/ui/FoldingCard'
import {useRead} from '#/ui/reading'
import {useNavigation} from '#/ui/useNavigation'
import {isOfTrial, ownInvoiceStatusLabel} from './subscriptionInvoices'

const shownAtFirst = 5

type Props = {subscriptionID: string; onInvoiceUpdated: () => void}

/** All invoices of a subscription. Hidden if there are none. */
export function SubscriptionInvoices({subscriptionID, onInvoiceUpdated}: Props) {
  const navigation = useNavigation()
  const [isWhole, setIsWhole] = useState(false)
  const bills = useRead(async () => {
    const {invoices} = await Database.stripeConnectedAccountFetchAllInvoices({subscriptionID})
    return invoices.filter(bill => !isOfTrial(bill))
  }, [subscriptionID])
  if (bills.isLoading || bills.failure) return <FoldingCardSkeleton title="All Invoices" wait={bills} />
  const all = bills.value ?? []
  if (all.length === 0) return null

  const toggle = () => {
    Analytics.logEvent('touch_commerceSubscriptionDetails_expandAllInvoices', {
      expanding: !isWhole,
      invoiceCount: all.length,
    })
    setIsWhole(!isWhole)
  }
  const open = (invoice: Invoice) => {
    Analytics.logEvent('touch_commerceSubscriptionDetails_invoicePress', {
      invoiceId: invoice.id,
      subscriptionId: subscriptionID,
    })
    navigation.push('commerceInvoiceDetails', {
      invoice,
      onInvoiceUpdated() {
        void bills.refetch()
        onInvoiceUpdated()
      },
    })
  }
  return (
    <FoldingCard title={`All Invoices (${all.length})`}>
      <View>
        {all.slice(0, isWhole ? undefined : shownAtFirst).map(bill => (
          <Bill key={bill.id} bill={bill} onPress={() => open(bill)} />
        ))}
      </View>
      <MoreToggle more={all.length - shownAtFirst} noun="invoice" isWhole={isWhole} onPress={toggle} />
    </FoldingCard>
  )
}

function Bill({bill, onPress}: {bill: Invoice; onPress: () => void}) {
  const {word, color} = ownInvoiceStatusLabel(bill)
  return (
    <EntryRow
      title={firstLineOf(bill) ?? 'Invoice Payment'}
      detail={{text: word, color}}
      amount={exactAmount(bill.amount_due || bill.total)}
      note={{text: nearDayOf(bill.created)}}
      isLate={isOverdue(bill)}
      onPress={onPress}
    />
  )
}
