/*
 * Lists the draft's items as cards, with a placeholder if there are none and a button to add one.
 * The draft belongs to the composer: the cards report edits and removals, which are passed on with
 * the item's index. The composer's new draft then renders the list again.
 */
import {StyleSheet, View} from 'react-native'
import type {Product} from '#/core/paymentRecords'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'
import {SectionButton} from '../SectionButton'
import {composerAccent} from './accent'
import {CustomItemCard, ProductItemCard} from './ItemCard'
import {isSoldAtThisPrice} from './items'
import {Section} from './Section'
import type {Composer} from './useComposer'

/**
 * The products may be undefined. They are used only to tell whether an item is still sold at its
 * price.
 */
export function ItemList({composer, products}: {composer: Composer; products?: Product[]}) {
  const {items} = composer.draft
  // Removal works by index, and the rows below move up after it. With three items, removing index
  // 0 puts the former second item there, so another press at the same place would mean a different
  // item. That is why both remove handlers go through this guard, which is given the number of
  // rows.
  const unlessRowsMoved = useLayoutShiftGuard(items.length)
  return (
    <Section title="Invoice Items">
      {items.map((item, index) =>
        item.type === 'custom' ? (
          <CustomItemCard
            // biome-ignore lint/suspicious/noArrayIndexKey: the user's input is in the draft, not in the card.
            key={index}
            item={item}
            onChangeField={(field, text) => composer.changeCustomItem(index, field, text)}
            onRemove={unlessRowsMoved(() => composer.remove(index))}
          />
        ) : (
          <ProductItemCard
            // biome-ignore lint/suspicious/noArrayIndexKey: the user's input is in the draft, not in the card.
            key={index}
            item={item}
            isSoldAtThisPrice={isSoldAtThisPrice(item, products)}
            onSetQuantity={quantity => composer.setQuantity(index, quantity)}
            onRemove={unlessRowsMoved(() => composer.remove(index))}
          />
        ),
      )}
      {items.length === 0 ? (
        <View style={styles.empty}>
          <Icon set="MaterialIcons" name="receipt-long" size={36} color={palette.iconPale} />
          <Text style={styles.none}>No items added yet</Text>
          <Text style={styles.hint}>Add an item to this invoice</Text>
        </View>
      ) : null}
      <SectionButton
        isWide
        icon="add"
        color={composerAccent()}
        text={items.length === 0 ? 'Add Item' : 'Add Another Item'}
        onPress={composer.addItem}
      />
    </Section>
  )
}

/**
 * The dashed border sets the placeholder apart from the cards, which have a solid one.
 */
const styles = StyleSheet.create({
  empty: {
    alignItems: 'center',
    gap: 4,
    padding: 24,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: palette.borderStrong,
    borderRadius: 12,
  },
  none: {fontSize: 16, fontWeight: '600', color: palette.cardText},
  hint: {fontSize: 14, color: palette.cardTextMuted},
})
