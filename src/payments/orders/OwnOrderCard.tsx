/*
 * Shows one entry of a buyer's order history in an `OrderBox`. A first order lists its products
 * and answers, whereas a later subscription payment gets a gray amount, a repeat icon and one
 * short sentence per product. Below them follow the receipt, the way to manage the subscription
 * and the billing interval, as far as the entry has them.
 */
import {StyleSheet, View} from 'react-native'
import {frequencyText} from '#/money/purchases'
import {Util} from '#/services/Util'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {openCustomerPortal} from '../customerPortal'
import {SectionButton} from '../SectionButton'
import {OrderBox} from './OrderBox'
import {Answers, ProductLine} from './OrderLines'
import {answersOf, type OwnOrderEntry} from './ownOrderEntries'

/**
 * The second argument is the message for the buyer if the portal can't be opened.
 */
const manage = (stripeCustomerID: string) =>
  openCustomerPortal({stripeCustomerID}, 'Unable to open subscription management portal. Please try again later.')

/** An order as its buyer sees it, or a later payment of its subscription. */
export function OwnOrderCard({entry}: {entry: OwnOrderEntry}) {
  // The default covers only a missing list. An empty one is fine too, as the next line then yields
  // undefined.
  const {timestamp, totalPrice, canceledAt, isSubscriptionCharge, lineItems = [], receiptUrl, customerID} = entry
  // The first line decides for the whole entry whether the subscription button and interval
  // appear. Inside the `map` below, the same name means the interval of the line at hand.
  const recurring = lineItems[0]?.recurring
  // An undefined `color` makes `OrderBox` fall back to its green. "Manage Subscription" needs
  // `customerID` as well as an interval, since the portal is opened for that customer. The
  // interval stands at the bottom only for an order, because a later payment already names it in
  // its sentence.
  return (
    <OrderBox
      timestamp={timestamp}
      amount={totalPrice}
      color={isSubscriptionCharge ? palette.gray : undefined}
      isSubscription={isSubscriptionCharge}
      canceledAt={canceledAt}
    >
      {lineItems.map(({product, quantity, amountTotal, recurring}, index) =>
        isSubscriptionCharge ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: an order's lines never change.
          <Text key={index} style={styles.payment}>
            <Text style={styles.name}>{product?.name}</Text>
            {recurring ? ` payment (billed ${frequencyText(recurring)})` : ' payment'}
          </Text>
        ) : (
          // biome-ignore lint/suspicious/noArrayIndexKey: an order's lines never change.
          <ProductLine key={index} {...product} quantity={quantity} amount={amountTotal} />
        ),
      )}
      {isSubscriptionCharge ? null : <Answers answers={answersOf(entry)} />}
      {receiptUrl || recurring ? (
        <View style={[styles.actions, recurring && !isSubscriptionCharge && styles.ruled]}>
          {receiptUrl ? (
            <SectionButton text="Receipt" icon="receipt-long" onPress={() => Util.openURL(receiptUrl)} />
          ) : null}
          {recurring && customerID ? (
            <SectionButton text="Manage Subscription" icon="edit" onPress={() => manage(customerID)} />
          ) : null}
          {recurring && !isSubscriptionCharge ? (
            <Text style={styles.interval}>{`Billed ${frequencyText(recurring)}`}</Text>
          ) : null}
        </View>
      ) : null}
    </OrderBox>
  )
}

/**
 * `ruled` sets the actions of a subscription order apart with a line. `flexGrow` lets the interval
 * take the rest of the row, so that its text ends at the right edge.
 */
const styles = StyleSheet.create({
  payment: {fontSize: 15, lineHeight: 21, color: palette.cardText},
  name: {fontWeight: 'bold', color: palette.cardTitle},
  actions: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8},
  ruled: {paddingTop: 12, borderTopWidth: 1, borderTopColor: palette.borderLight},
  interval: {flexGrow: 1, fontSize: 13, textAlign: 'right', color: palette.cardTextMuted},
})
