import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Invoice} from '#/core/paymentRecords'
import type {Navigation} from '#/core/routes'
import {exactAmount} from '#/money/amounts'
import {nearDayOf} from '#/money/dates'
import {firstLineOf} from '#/money/purchases'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {FoldingCard} from '#/ui/FoldingCard'
import {asTextOnWhite} from '#/ui/readable'
import {useRead} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {Touchable} from '#/ui/Touchable'
import {billState, isOfTrial} from './standing'

const shownAtFirst = 5

type Props = {subscriptionID: string; navigation: Navigation; onInvoiceUpdated: () => void}

/** Every bill that a subscription has made; nothing before the first one. */
export function SubscriptionInvoices({subscriptionID, navigation, onInvoiceUpdated}: Props) {
  const [isWhole, setIsWhole] = useState(false)
  const bills = useRead(async () => {
    const {invoices} = await Database.stripeConnectedAccountFetchAllInvoices({subscriptionID})
    return invoices.filter(bill => !isOfTrial(bill))
  }, [subscriptionID])
  if (bills.isLoading || bills.failure) return <TitledCard title="All Invoices" wait={bills} />
  const all = bills.value ?? []
  if (all.length === 0) return null

  const more = all.length - shownAtFirst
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
        void bills.again()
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
      {more > 0 ? (
        <Touchable style={styles.more} hitSlop={8} onPress={toggle}>
          <Text style={[styles.moreText, {color: asTextOnWhite(Rex.getConfig()?.colors?.button || '#4299E1')}]}>
            {isWhole ? 'Show less' : `+${more} more invoice${more === 1 ? '' : 's'}`}
          </Text>
        </Touchable>
      ) : null}
    </FoldingCard>
  )
}

function Bill({bill, onPress}: {bill: Invoice; onPress: () => void}) {
  const {word, color, isLate} = billState(bill)
  return (
    <Touchable style={[styles.bill, isLate && styles.late]} onPress={onPress}>
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.title}>
          {firstLineOf(bill) ?? 'Invoice Payment'}
        </Text>
        <Text style={[styles.state, {color: asTextOnWhite(color)}]}>{word}</Text>
      </View>
      <View style={styles.sum}>
        <Text style={[styles.amount, isLate && {color: asTextOnWhite(color)}]}>
          {exactAmount(bill.amount_due || bill.total)}
        </Text>
        <Text style={styles.date}>{nearDayOf(bill.created)}</Text>
      </View>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  bill: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 16,
    marginHorizontal: -8,
    paddingVertical: 12,
    paddingHorizontal: 8,
    borderTopWidth: 1,
    borderTopColor: '#EDF2F7',
  },
  late: {paddingLeft: 5, borderLeftWidth: 3, borderLeftColor: '#ef4444', backgroundColor: '#fef2f2'},
  words: {flex: 1, gap: 3},
  title: {fontSize: 15, fontWeight: '500', color: '#2D3748'},
  state: {fontSize: 13, fontWeight: '500'},
  sum: {alignItems: 'flex-end', gap: 3},
  amount: {fontSize: 15, fontWeight: '600', color: '#2D3748'},
  date: {fontSize: 13, color: '#5D6B7E'},
  more: {alignSelf: 'center', padding: 6},
  moreText: {fontSize: 14, fontWeight: '600'},
})
