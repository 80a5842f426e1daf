/*
 * Draws the cards for the two kinds of invoice item: a custom one with a typed amount and
 * description, and a product with a quantity. Both share a header with a remove button. The cards
 * hold no copy of the input: each edit goes out through a callback, and the new value comes back
 * in the item prop. The only things kept here are a reference to the amount field and the timer
 * that focuses it.
 */
import {type ComponentRef, type ReactNode, useEffect, useEffectEvent, useRef} from 'react'
import {StyleSheet, type TextInput as SystemTextInput, View} from 'react-native'
import type {CustomItem, ProductItem} from '#/core/billing'
import {formatDollars, invalidAmountText} from '#/money/amounts'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {TextInput} from '#/ui/TextInput'
import {Touchable} from '#/ui/Touchable'
import {composerAccent} from './accent'
import {IntervalPill} from './IntervalPill'
import {billingIntervalOf, isItemAmount, isRecurring} from './items'
import {NumberField} from './NumberField'
import {ProductPicture} from './ProductPicture'
import {itemTotal} from './totals'

type HeaderProps = {icon: string; title: string; name: string; badge?: ReactNode; onRemove: () => void}

/**
 * The name serves only the label of the remove button, so that a screen reader can tell the
 * buttons of several cards apart. A custom item described as "Shirt" gives "Remove Shirt", and one
 * without a description gives "Remove custom item".
 */
function CardHeader({icon, title, name, badge, onRemove}: HeaderProps) {
  return (
    <View style={styles.head}>
      <Icon set="MaterialIcons" name={icon} size={20} color={asTextOnWhite(composerAccent())} />
      <View style={styles.kind}>
        <Text style={styles.title}>{title}</Text>
        {badge}
      </View>
      <Touchable hitSlop={10} accessibilityLabel={`Remove ${name}`} onPress={onRemove}>
        <Icon set="MaterialIcons" name="delete-outline" size={24} color="#E53E3E" />
      </Touchable>
    </View>
  )
}

/**
 * The amount stays the text that the user typed, so a half-finished entry such as "12." can be
 * shown unchanged.
 */
type CustomProps = {
  item: CustomItem
  onChangeField: (field: 'amount' | 'description', text: string) => void
  onRemove: () => void
}

export function CustomItemCard({item: {amount, description}, onChangeField, onRemove}: CustomProps) {
  const field = useRef<ComponentRef<typeof SystemTextInput>>(null)
  // Both fields have to be empty. A card that appears for an item with content therefore leaves
  // the focus alone.
  const isNew = amount === '' && description === ''
  // An effect event sees the values of the latest render. The effect below runs once, so a plain
  // function in it would still see the item as it was when the card appeared, and would miss what
  // was typed during the delay.
  const focusNewItem = useEffectEvent(() => {
    // Don't move the focus if the user has already started to type.
    if (isNew) field.current?.focus()
  })
  useEffect(() => {
    // The sheet that added this item keeps the focus until it has closed.
    const timer = setTimeout(() => focusNewItem(), 100)
    // If the card is removed within the 100 ms, its timer must not fire any more.
    return () => clearTimeout(timer)
  }, [])
  // An empty amount isn't marked as wrong, so a new card doesn't start with an error. Other text
  // is checked here because the decimal keyboard doesn't keep out pasted characters.
  const isInvalidAmount = amount !== '' && !isItemAmount(amount)
  return (
    <View style={styles.card}>
      <CardHeader icon="receipt" title="Custom Item" name={description || 'custom item'} onRemove={onRemove} />
      <View style={styles.fields}>
        <View style={styles.amount}>
          <Text style={styles.label}>Amount</Text>
          <View style={[styles.field, isInvalidAmount && styles.invalid]}>
            <Text style={styles.sign}>$</Text>
            <TextInput
              ref={field}
              accessibilityLabel="Amount"
              isInvalid={isInvalidAmount}
              style={styles.input}
              placeholder="0.00"
              keyboardType="decimal-pad"
              value={amount}
              onChangeText={text => onChangeField('amount', text)}
            />
          </View>
        </View>
        <View style={styles.description}>
          <Text style={styles.label}>Description</Text>
          <TextInput
            accessibilityLabel="Description"
            style={[styles.input, styles.field]}
            placeholder="Enter description"
            value={description}
            onChangeText={text => onChangeField('description', text)}
          />
        </View>
      </View>
      {isInvalidAmount ? <Text style={styles.error}>{invalidAmountText}</Text> : null}
    </View>
  )
}

type ProductProps = {
  item: ProductItem
  /** Whether the shop still sells the product at this price. */
  isSoldAtThisPrice: boolean
  /**
   * Gets a number from the two step buttons and a string from the text field. At quantity 1, "One
   * less" passes 0, and clearing the field passes an empty string, for which NumberField expects
   * the quantity to become 1. The card checks no range itself.
   */
  onSetQuantity: (quantity: string | number) => void
  onRemove: () => void
}

export function ProductItemCard({item, isSoldAtThisPrice, onSetQuantity, onRemove}: ProductProps) {
  const {name, image, amount, quantity} = item
  // This one value decides the title, the interval badge and the icon of the picture, so they
  // can't disagree. It is undefined for a product that is sold once.
  const recurring = isRecurring(item) ? billingIntervalOf(item) : undefined
  return (
    <View style={styles.card}>
      <CardHeader
        icon="shopping-bag"
        title={recurring ? 'Subscription' : 'Product'}
        name={name}
        badge={recurring ? <IntervalPill recurring={recurring} /> : null}
        onRemove={onRemove}
      />
      <View style={styles.product}>
        <ProductPicture isSmall image={image} isRecurring={Boolean(recurring)} />
        <View style={styles.words}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.price}>{formatDollars(amount)}</Text>
        </View>
        <View style={styles.stepper}>
          <Step icon="remove" label={`One less: ${name}`} onPress={() => onSetQuantity(quantity - 1)} />
          <NumberField
            accessibilityLabel={`Quantity of ${name}`}
            style={styles.quantity}
            keyboardType="number-pad"
            value={quantity}
            onChangeText={onSetQuantity}
          />
          <Step icon="add" label={`One more: ${name}`} onPress={() => onSetQuantity(quantity + 1)} />
        </View>
      </View>
      <View style={styles.total}>
        <Text style={styles.price}>Total:</Text>
        <Text style={styles.name}>{formatDollars(itemTotal(item))}</Text>
      </View>
      {isSoldAtThisPrice ? null : (
        <Text style={styles.error}>This isn't sold at this price any more. Remove it, and choose it again.</Text>
      )}
    </View>
  )
}

/**
 * The button shows only an icon, so the label is what a screen reader reads out.
 */
const Step = ({icon, label, onPress}: {icon: string; label: string; onPress: () => void}) => (
  <Touchable style={styles.step} accessibilityLabel={label} onPress={onPress}>
    <Icon set="MaterialIcons" name={icon} size={20} color={palette.cardText} />
  </Touchable>
)

/**
 * Spread into several styles below. In card, it has to come before the border color and radius
 * that override it.
 */
const border = {borderWidth: 1, borderColor: palette.borderStrong, borderRadius: 8}

/**
 * The order in a style array matters for the two text fields. The description puts field after
 * input, so the height of 44 wins over 100%. The amount sits inside a box that has the field
 * style, and there 100% fills that box. The red border of invalid likewise works only after field.
 */
const styles = StyleSheet.create({
  card: {gap: 12, padding: 12, ...border, borderColor: palette.border, borderRadius: 12, backgroundColor: 'white'},
  head: {flexDirection: 'row', alignItems: 'center', gap: 8},
  // With large text on a narrow phone, the badge wraps below the title.
  kind: {flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, rowGap: 4},
  title: {fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  fields: {flexDirection: 'row', flexWrap: 'wrap', gap: 6},
  // Wide enough for thousands with cents.
  amount: {width: '30%', minWidth: 116, gap: 4},
  description: {flexGrow: 1, flexShrink: 1, flexBasis: 140, gap: 4},
  label: {fontSize: 13, color: palette.cardText},
  field: {height: 44, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 10, ...border},
  invalid: {borderColor: '#E53E3E'},
  error: {fontSize: 13, color: '#C53030'},
  sign: {marginRight: 4, fontSize: 16, color: palette.cardText},
  input: {height: '100%', flexGrow: 1, flexShrink: 1, minWidth: 0, fontSize: 16, color: palette.cardTitle},
  // On a narrow phone, the stepper wraps below the name, so that the name stays readable.
  product: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8},
  words: {flexGrow: 1, flexShrink: 1, flexBasis: 120, gap: 2},
  name: {fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  price: {fontSize: 14, color: palette.cardTextMuted},
  stepper: {marginLeft: 'auto', flexDirection: 'row', alignItems: 'center', ...border},
  step: {width: 34, height: 40, alignItems: 'center', justifyContent: 'center'},
  quantity: {width: 36, height: 40, fontSize: 16, textAlign: 'center', color: palette.cardTitle},
  total: {
    flexDirection: 'row',
    justifyContent: 'flex-end',
    alignItems: 'baseline',
    gap: 8,
    paddingTop: 10,
    borderTopWidth: 1,
    borderTopColor: palette.borderLight,
  },
})
