/*
 * Draws one order for the seller: buyer, product lines, checkout answers, receipt button and
 * payments. The buyer comes from buyerOf, which matches the order with the loaded members, and a
 * press on the buyer passes the matched member to the parent. Buyer and products stand side by
 * side or stacked, which is decided once for all cards when the module loads. The receipt button
 * is left out for subscriptions.
 */
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {headingColorOnWhite} from '#/ui/appColors'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {SectionButton} from '../SectionButton'
import {OrderBox} from './OrderBox'
import {Answers, ProductLine} from './OrderLines'
import {PaymentList} from './PaymentList'
import {answersOf, buyerOf, type ListedOrder, type Members} from './shopOrders'

type Buyer = ReturnType<typeof buyerOf>

/**
 * `onOpenBuyer` gets undefined if the order's user isn't among `members`, so the caller must
 * handle a buyer without a record.
 */
type Props = {order: ListedOrder; members: Members; onOpenBuyer: (member: Buyer['member']) => void}

/** An order as its seller sees it. */
export function ShopOrderCard({order, members, onOpenBuyer}: Props) {
  // An order may lack products, hence the default. `payments` needs none, since fetchOrders sets
  // it for each order, if only to an empty list.
  const {timestamp, price, isSubscription, canceledAt, products = [], receiptUrl, payments} = order
  const buyer = buyerOf(order, members)
  return (
    <OrderBox timestamp={timestamp} amount={price} isSubscription={isSubscription} canceledAt={canceledAt}>
      <View style={isWide && styles.beside}>
        <View style={isWide ? styles.buyerBeside : styles.buyerAbove}>
          <BuyerButton buyer={buyer} onPress={() => onOpenBuyer(buyer.member)} />
        </View>
        <View style={[styles.products, isWide && styles.productsBeside]}>
          {products.map((product, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: an order's lines never change.
            <ProductLine key={index} {...product} />
          ))}
        </View>
      </View>
      <Answers answers={answersOf(order)} />
      {receiptUrl && !isSubscription ? (
        <SectionButton text="Receipt" icon="receipt-long" onPress={() => Util.openURL(receiptUrl)} />
      ) : null}
      <PaymentList payments={payments} />
    </OrderBox>
  )
}

/**
 * The icon tells whether a member record was found, not whether a name is known. A buyer with just
 * a name from checkout still gets the question mark.
 */
const BuyerButton = ({buyer: {member, name, email}, onPress}: {buyer: Buyer; onPress: () => void}) => (
  <Touchable style={styles.buyer} onPress={onPress}>
    <View style={styles.row}>
      <Text style={styles.name}>{name || '(Anonymous)'}</Text>
      {member ? (
        <Icon icon={iconIDs['account-check']} size={20} color={headingColorOnWhite()} />
      ) : (
        <Icon icon={iconIDs['account-question']} size={20} color={palette.iconPale} />
      )}
    </View>
    <Text style={styles.email}>{email || '(No email found)'}</Text>
  </Touchable>
)

/**
 * Read once, so a later change of the window's size doesn't switch the layout. The two minimum
 * widths and the margin between them take 200 + 16 + 300 = 516 points, which leaves at least 64
 * for the surroundings.
 */
const {width} = Glob.get('dimensions')
/** Whether there is room for the buyer (200 points) beside the products (300 points). Never on tall phones. */
const isWide = !Glob.deviceHasiPhoneXDimensions() && width > 580

const styles = StyleSheet.create({
  beside: {flexDirection: 'row'},
  buyerAbove: {marginBottom: 12, paddingBottom: 12, borderBottomWidth: 1, borderBottomColor: palette.border},
  buyerBeside: {
    flex: 1,
    minWidth: 200,
    marginRight: 16,
    paddingRight: 16,
    borderRightWidth: 1,
    borderRightColor: palette.border,
  },
  buyer: {gap: 2},
  row: {flexDirection: 'row', alignItems: 'center', gap: 8},
  name: {flexShrink: 1, fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  email: {fontSize: 14, color: palette.cardTextMuted},
  products: {gap: 10},
  productsBeside: {flex: 2, minWidth: 300},
})
