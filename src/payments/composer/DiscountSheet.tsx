import {ActivityIndicator, StyleSheet, View} from 'react-native'
import type {Coupon} from '#/core/paymentRecords'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnTint, asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {couponName, discountText} from '../coupons'
import {SectionButton} from '../SectionButton'
import {TitledSheet} from '../TitledSheet'
import {composerAccent} from './accent'

type Props = {
  /** Undefined while loading. */
  coupons?: Coupon[]
  selected: Coupon | null
  onSelect: (coupon: Coupon) => void
  onCreate: () => void
  onClose: () => void
}

export function DiscountSheet({coupons, selected, onSelect, onCreate, onClose}: Props) {
  const accent = asTextOnWhite(composerAccent())
  return (
    <TitledSheet title="Select Discount" onClose={onClose}>
      {coupons ? null : (
        <ActivityIndicator accessibilityLabel="Loading" size="large" color={accent} style={styles.wait} />
      )}
      {coupons?.length === 0 ? (
        <View style={styles.none}>
          <Icon set="MaterialIcons" name="local-offer" size={48} color={palette.iconPale} />
          <Text style={styles.text}>No discounts available</Text>
          <SectionButton text="Create Discounts" icon="add" color={palette.green} onPress={onCreate} />
        </View>
      ) : null}
      {coupons?.length ? (
        <View role="radiogroup" style={styles.list}>
          <Touchable style={[styles.create, {borderColor: accent}]} onPress={onCreate}>
            <Icon set="MaterialIcons" name="add" size={20} color={accent} />
            <Text style={[styles.name, {color: accent}]}>Create New Discount</Text>
          </Touchable>
          {coupons.map(coupon => {
            const isSelected = coupon.id === selected?.id
            return (
              <Touchable
                key={coupon.id}
                accessibilityRole="radio"
                aria-checked={isSelected}
                style={[styles.row, isSelected && styles.selected]}
                onPress={() => onSelect(coupon)}
              >
                <View style={styles.words}>
                  <Text style={styles.name}>{couponName(coupon)}</Text>
                  <Text style={styles.value}>{discountText(coupon)}</Text>
                </View>
                {isSelected ? <Icon set="MaterialIcons" name="check-circle" size={24} color={accent} /> : null}
              </Touchable>
            )
          })}
        </View>
      ) : null}
    </TitledSheet>
  )
}

const styles = StyleSheet.create({
  wait: {marginTop: 40},
  none: {alignItems: 'center', gap: 14, padding: 40},
  text: {fontSize: 16, color: palette.cardText},
  list: {gap: 10, padding: 16},
  create: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 10,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderColor: palette.border,
    borderRadius: 10,
  },
  selected: {backgroundColor: '#F5F3FF'},
  words: {flex: 1, gap: 2},
  name: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  value: {fontSize: 14, fontWeight: '600', color: asTextOnTint(palette.green)},
})
