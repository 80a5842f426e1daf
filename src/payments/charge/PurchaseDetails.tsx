import type {ReactNode} from 'react'
import {ActivityIndicator, Image, StyleSheet, View} from 'react-native'
import type {CheckoutSession} from '#/core/paymentRecords'
import {formatCents} from '#/money/amounts'
import {periodText} from '#/money/purchases'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {answersIn} from './purchase'

type Props = {session?: CheckoutSession; isLoading: boolean}

/** The purchased items, the buyer's answers and the shipping address. */
export function PurchaseDetails({session, isLoading}: Props) {
  const items = session?.line_items?.data ?? []
  if (!isLoading && !items.length) return null
  const answers = answersIn(session?.metadata?.questionResponses)
  const {shipping_details: shipping} = session ?? {}
  return (
    <TitledCard
      title="Purchase Details"
      icon={<Icon set="MaterialIcons" name="shopping-bag" size={22} color={palette.cardTextMuted} />}
    >
      {isLoading ? (
        <View style={styles.loading}>
          <ActivityIndicator aria-hidden size="small" color={palette.cardTextMuted} />
          <Text style={styles.text}>Loading purchase details...</Text>
        </View>
      ) : (
        // biome-ignore lint/suspicious/noArrayIndexKey: a purchase never changes.
        items.map((item, index) => <Item key={index} {...item} />)
      )}
      {answers.length ? (
        <Subsection title="Additional Information" icon="list">
          {answers.map(([question, answer]) => (
            <View key={question} style={styles.answer}>
              <Text style={styles.question}>{question}</Text>
              <Text style={styles.text}>{answer}</Text>
            </View>
          ))}
        </Subsection>
      ) : null}
      {shipping ? (
        <Subsection title="Shipping Address" icon="local-shipping">
          <View style={styles.address}>
            {addressLines(shipping).map(line => (
              <Text key={line} style={styles.text}>
                {line}
              </Text>
            ))}
          </View>
        </Subsection>
      ) : null}
    </TitledCard>
  )
}

type Shipping = NonNullable<CheckoutSession['shipping_details']>

function addressLines({name, address}: Shipping) {
  const {line1, line2, city = '', state = '', postal_code = ''} = address ?? {}
  return [name, line1, line2, address && `${city}, ${state} ${postal_code}`].filter(line => line)
}

type Line = NonNullable<NonNullable<CheckoutSession['line_items']>['data']>[number]

function Item({price, quantity}: Line) {
  const {name, description, images} = price?.product ?? {}
  const count = quantity || 1
  return (
    <View style={styles.item}>
      {images?.[0] ? <Image source={{uri: images[0]}} alt="" resizeMode="cover" style={styles.picture} /> : null}
      <View style={styles.words}>
        <Text style={styles.name}>{name || 'Product'}</Text>
        {description ? (
          <Text numberOfLines={2} style={styles.description}>
            {description}
          </Text>
        ) : null}
        <View style={styles.sum}>
          <Text style={styles.text}>{`Quantity: ${count}`}</Text>
          <Text style={styles.price}>
            {formatCents((price?.unit_amount ?? 0) * count)}
            {price?.recurring ? <Text style={styles.interval}>{` / ${periodText(price.recurring)}`}</Text> : null}
          </Text>
        </View>
      </View>
    </View>
  )
}

const Subsection = ({title, icon, children}: {title: string; icon: string; children: ReactNode}) => (
  <View style={styles.part}>
    <View style={styles.partTitle}>
      <Icon set="MaterialIcons" name={icon} size={18} color={palette.cardTextMuted} />
      <Text style={styles.name}>{title}</Text>
    </View>
    {children}
  </View>
)

const styles = StyleSheet.create({
  loading: {flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 8},
  text: {fontSize: 15, lineHeight: 21, color: palette.cardText},
  item: {flexDirection: 'row', gap: 14, paddingTop: 14, borderTopWidth: 1, borderTopColor: palette.borderLight},
  picture: {width: 60, height: 60, borderRadius: 10},
  words: {flex: 1, gap: 4},
  name: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  description: {fontSize: 14, lineHeight: 19, color: palette.cardTextMuted},
  sum: {flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 12, marginTop: 2},
  price: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  interval: {fontSize: 14, fontWeight: 'normal', color: palette.cardTextMuted},
  part: {gap: 10, paddingTop: 14, borderTopWidth: 1, borderTopColor: palette.borderLight},
  partTitle: {flexDirection: 'row', alignItems: 'center', gap: 8},
  answer: {gap: 2},
  question: {fontSize: 15, fontWeight: 'bold', color: palette.cardTitle},
  address: {padding: 12, borderRadius: 10, backgroundColor: palette.paleBackground},
})
