/*
 * Shows the orders of the shop as a searchable list of cards below the total revenue. Orders,
 * members and the total are read independently, and the list doesn't wait for the other two. Once
 * the members arrive, the search texts are built again with them. The query filters the orders
 * already loaded and starts no new read.
 */
import {useMemo, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ListedMember} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {searchItems} from '#/core/search'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {PostSkeleton} from '#/ui/PostSkeleton'
import {useRead} from '#/ui/reading'
import {SearchBar} from '#/ui/SearchBar'
import {Style} from '#/ui/Style'
import {useWhen} from '#/ui/useWhen'
import {CardListScreen} from '../CardListScreen'
import {EmptyBox} from '../EmptyBox'
import {Total} from '../Total'
import {NoneFound} from './NoneFound'
import {ShopOrderCard} from './ShopOrderCard'
import {fetchOrders, type ListedOrder, withSearchText} from './shopOrders'

/** Everything that was bought on the app's screens, with the total of all payments. */
export function CommerceOrderHistory({navigation}: ScreenProps<'commerceOrderHistory'>) {
  const [query, setQuery] = useState('')
  const orders = useRead(fetchOrders, [])
  // Only the value is used, so a failure to load the members doesn't replace the orders with an
  // error.
  const users = useRead(Database.fetchAllUsers, []).value
  const total = useRead(Database.stripeConnectedAccountFetchChargesAnalytics, [])

  // The total and the orders load at the same time. An order that comes in meanwhile may be in the list, but not in the
  // total. So the total is loaded again after the orders.
  useWhen(orders.value, () => void total.refetch())

  // Looks members up by `uid`. The map is empty until they are loaded.
  const members = useMemo(() => new Map((users ?? []).map(user => [user.uid, user])), [users])
  // Kept between renders, so that typing in the search bar doesn't rebuild each order's search
  // text.
  const all = useMemo(() => (orders.value ?? []).map(order => withSearchText(order, members)), [orders.value, members])
  // True only for a loaded list without orders. While loading, the length is undefined, so the
  // total and the search bar are already on screen.
  const isEmpty = orders.value?.length === 0

  // Without a member, the `return` isn't reached and the alert explains why no profile opens.
  const openBuyer = (user?: ListedMember) => {
    if (user) return navigation.push('manageUser', {user, disableUserEditing: true})
    Util.alert(
      'App Member Not Found',
      'Unable to retrieve member details. They might have checked out as a guest, or their member account might have been deleted.',
    )
  }
  const renderOrder = (order: ListedOrder) => <ShopOrderCard order={order} members={members} onOpenBuyer={openBuyer} />

  // `wait` gets the orders only after a failure. While they load it gets an empty list, and
  // `emptyView` shows placeholders instead. The `&&` in `cents` holds back the total until the
  // orders are there too. A query of nothing but spaces counts as no search and shows all orders.
  return (
    <CardListScreen
      title="Order History"
      wait={orders.failure ? orders : []}
      top={
        isEmpty ? undefined : (
          <>
            <View style={Style.get('card')}>
              {total.failure ? (
                <LoadingOrErrorView wait={total} isInline />
              ) : (
                <Total
                  label="Total Revenue"
                  cents={orders.value && total.value?.totalEarnings}
                  note="All payments of your account, invoices included"
                />
              )}
            </View>
            <SearchBar placeholder="Search orders..." customStyle={styles.search} onChangeText={setQuery} />
          </>
        )
      }
      rows={query.trim() ? searchItems(all, query, 'searchableText') : all}
      rowKey={keyOf}
      renderRow={renderOrder}
      emptyView={
        orders.isLoading ? (
          <Placeholders />
        ) : isEmpty ? (
          <EmptyBox text="You haven't received any orders yet." />
        ) : (
          <NoneFound />
        )
      }
    />
  )
}

/**
 * Three cards without padding of their own, shown until the first orders arrive.
 */
const Placeholders = () =>
  [1, 2, 3].map(index => (
    <View key={index} style={[Style.get('card'), styles.placeholder]}>
      <PostSkeleton />
    </View>
  ))

const keyOf = ({id}: ListedOrder) => id

const styles = StyleSheet.create({
  search: {marginBottom: 12},
  placeholder: {padding: 0, overflow: 'hidden'},
})
