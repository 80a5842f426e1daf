/*
 * Shows the orders that the route hands over, joined by later payments of their subscriptions once
 * those are read. Search works on the joined list at each render, so typing filters what is
 * already there. A return to the screen reads the subscriptions again, but not the orders, which
 * stay as they were passed in.
 */
import {useState} from 'react'
import {StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {useRead} from '#/ui/reading'
import {SearchBar} from '#/ui/SearchBar'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {CardListScreen} from '../CardListScreen'
import {EmptyBox} from '../EmptyBox'
import {searchRecords} from '../searchRecords'
import {NoneFound} from './NoneFound'
import {OwnOrderCard} from './OwnOrderCard'
import {type OwnOrderEntry, orderSearchTexts, withSubscriptionPayments} from './ownOrderEntries'

/** What a member has bought on the checkout page of this app, and later payments for subscriptions. */
export function PaymentsCustomerOrderHistory({route}: ScreenProps<'paymentsCustomerOrderHistory'>) {
  // State keeps one array for the life of the screen. A plain `?? []` would make a new one at each
  // render and so change the dependencies below.
  const [orders] = useState(route?.params?.commerceOrders ?? [])
  const [query, setQuery] = useState('')
  // Filled in place by withSubscriptionPayments. A failed reload then falls back on the details
  // from the last successful one.
  const [loadedSubscriptions] = useState(() => new Map())
  const entries = useRead(() => withSubscriptionPayments(orders, loadedSubscriptions), [orders, loadedSubscriptions])
  // Subscriptions are canceled on the processor's page, so reload when the member returns.
  useOnRefocus(() => void entries.refetchSilently())

  return (
    <CardListScreen
      title="Payment History"
      wait={entries}
      top={
        orders.length > 0 ? (
          <SearchBar placeholder="Search orders..." customStyle={styles.search} onChangeText={setQuery} />
        ) : undefined
      }
      rows={searchRecords(entries.value ?? [], query, orderSearchTexts)}
      rowKey={keyOf}
      renderRow={renderEntry}
      emptyView={orders.length > 0 ? <NoneFound /> : <EmptyBox text="You haven't purchased anything yet." />}
    />
  )
}

/**
 * A later payment carries its own id here, so its row key differs from that of the order it
 * belongs to.
 */
const keyOf = ({sessionID}: OwnOrderEntry) => sessionID ?? ''
const renderEntry = (entry: OwnOrderEntry) => <OwnOrderCard entry={entry} />

const styles = StyleSheet.create({
  search: {marginBottom: 12},
})
