import {useState} from 'react'
import {View} from 'react-native'
import type {Invoice} from '#/core/paymentRecords'
import {formatCents} from '#/money/amounts'
import {dayWithYearIfNeeded} from '#/money/dates'
import {EntryRow} from '#/money/EntryRow'
import {MoreToggle} from '#/money/MoreToggle'
import {firstLineOf} from '#/money/purchases'
import {isOverdue} from '#/money/states'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {FoldingCard, FoldingCardSkeleton} from '#/ui/FoldingCard'
import {useRead} from '#/ui/reading'
import {useNavigation} from '#/ui/useNavigation'
import {isTrialInvoice, subscriptionInvoiceStatusLabel} from './subscriptionInvoices'

const initialCount = 5

type Props = {subscriptionID: string; onInvoiceUpdated: () => void}

/** The invoices of a subscription, except those for trial periods. Hidden if there are none. */
export function SubscriptionInvoices({subscriptionID, onInvoiceUpdated}: Props) {
  const navigation = useNavigation()
  const [isExpanded, setIsExpanded] = useState(false)
  const invoices = useRead(async () => {
    const {invoices} = await Database.stripeConnectedAccountFetchAllInvoices({subscriptionID})
    return invoices.filter(invoice => !isTrialInvoice(invoice))
  }, [subscriptionID])
  if (invoices.isLoading || invoices.failure) return <FoldingCardSkeleton title="All Invoices" wait={invoices} />
  const all = invoices.value ?? []
  if (all.length === 0) return null

  const toggle = () => {
    Analytics.logEvent('touch_commerceSubscriptionDetails_expandAllInvoices', {
      expanding: !isExpanded,
      invoiceCount: all.length,
    })
    setIsExpanded(!isExpanded)
  }
  const open = (invoice: Invoice) => {
    Analytics.logEvent('touch_commerceSubscriptionDetails_invoicePress', {
      invoiceId: invoice.id,
      subscriptionId: subscriptionID,
    })
    navigation.push('commerceInvoiceDetails', {
      invoice,
      onInvoiceUpdated() {
        void invoices.refetch()
        onInvoiceUpdated()
      },
    })
  }
  return (
    <FoldingCard title={`All Invoices (${all.length})`}>
      <View>
        {all.slice(0, isExpanded ? undefined : initialCount).map(invoice => (
          <InvoiceRow key={invoice.id} invoice={invoice} onPress={() => open(invoice)} />
        ))}
      </View>
      <MoreToggle hiddenCount={all.length - initialCount} noun="invoice" isExpanded={isExpanded} onPress={toggle} />
    </FoldingCard>
  )
}

function InvoiceRow({invoice, onPress}: {invoice: Invoice; onPress: () => void}) {
  const {word, color} = subscriptionInvoiceStatusLabel(invoice)
  return (
    <EntryRow
      title={firstLineOf(invoice) ?? 'Invoice Payment'}
      detail={{text: word, color}}
      // Nothing is due any more for a paid invoice, so its total is shown.
      amount={formatCents(invoice.amount_due || invoice.total)}
      note={{text: dayWithYearIfNeeded(invoice.created)}}
      isOverdue={isOverdue(invoice)}
      onPress={onPress}
    />
  )
}
