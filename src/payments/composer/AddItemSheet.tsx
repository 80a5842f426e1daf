import {ActivityIndicator, StyleSheet, View} from 'react-native'
import type {Product} from '#/core/paymentRecords'
import {periodText} from '#/money/purchases'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {TitledSheet} from '../TitledSheet'
import {composerAccent} from './accent'
import {IntervalPill} from './IntervalPill'
import {ProductPicture} from './ProductPicture'

type Props = {
  /** Undefined while loading. */
  products?: Product[]
  onAddCustom: () => void
  onAdd: (product: Product) => void
  onClose: () => void
}

/** Adds an item to the invoice: a custom one, or one of the app's products. */
export function AddItemSheet({products, onAddCustom, onAdd, onClose}: Props) {
  const accent = composerAccent()
  return (
    <TitledSheet title="Add Item" onClose={onClose}>
      <Touchable accessibilityLabel="Add Custom Item" style={styles.row} onPress={onAddCustom}>
        <View style={[styles.disc, {backgroundColor: accent}]}>
          <Icon set="MaterialIcons" name="edit" size={22} color={blackOrWhiteOn(accent)} />
        </View>
        <View style={styles.words}>
          <Text style={styles.name}>Add Custom Item</Text>
          <Text style={styles.text}>Create a custom line item with your own description and amount</Text>
        </View>
      </Touchable>
      <Text style={styles.band}>Or select a product:</Text>
      {products ? null : (
        <ActivityIndicator accessibilityLabel="Loading" size="large" color={accent} style={styles.wait} />
      )}
      {products?.length === 0 ? (
        <Text style={styles.none}>No products found. You can still add custom items.</Text>
      ) : null}
      {products?.map(product => (
        <ProductRow key={product.id} product={product} onPress={() => onAdd(product)} />
      ))}
    </TitledSheet>
  )
}

function ProductRow({product: {name, images, default_price: price}, onPress}: {product: Product; onPress: () => void}) {
  const recurring = price?.recurring
  return (
    <Touchable style={styles.row} onPress={onPress}>
      <ProductPicture image={images?.[0]} isRecurring={Boolean(recurring)} />
      <View style={styles.words}>
        <View style={styles.title}>
          <Text style={styles.name}>{name}</Text>
          {recurring ? <IntervalPill recurring={recurring} /> : null}
        </View>
        <Text style={styles.price}>
          ${(price?.unit_amount ?? 0) / 100}
          {recurring ? <Text style={styles.interval}>/{periodText(recurring)}</Text> : null}
        </Text>
      </View>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingHorizontal: 20,
    paddingVertical: 14,
    borderBottomWidth: 1,
    borderBottomColor: palette.borderLight,
  },
  disc: {width: 50, height: 50, alignItems: 'center', justifyContent: 'center', borderRadius: 25},
  words: {flex: 1, gap: 3},
  title: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8},
  name: {flexShrink: 1, fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  text: {fontSize: 14, lineHeight: 19, color: palette.cardTextMuted},
  price: {fontSize: 15, color: palette.cardTitle},
  interval: {fontSize: 13, color: palette.cardTextMuted},
  band: {
    paddingHorizontal: 20,
    paddingVertical: 10,
    backgroundColor: palette.borderLight,
    fontSize: 14,
    color: palette.cardText,
  },
  wait: {marginTop: 40},
  none: {padding: 24, fontSize: 15, textAlign: 'center', color: palette.cardTextMuted},
})
