import {StyleSheet, View} from 'react-native'
import type {Coupon} from '#/core/paymentRecords'
import {dayOf} from '#/money/dates'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {couponName, couponValue} from '../coupons'
import {isExpiredButMarkedValid} from './discounts'

type Props = {coupon: Coupon; onDelete: () => void}

const durationTexts = {
  once: () => 'One-time use',
  repeating: (months = 0) => `Repeats for ${months} months`,
  forever: () => 'Never expires',
}

export function DiscountItem({coupon, onDelete}: Props) {
  const {valid, duration, duration_in_months, redeem_by, max_redemptions, times_redeemed = 0} = coupon
  const {metadata, promotion_codes} = coupon
  const hasExpired = isExpiredButMarkedValid(coupon)
  const value = couponValue(coupon)
  const codes = promotion_codes?.data ?? []
  return (
    <View style={[Style.get('card'), styles.card]}>
      <View style={styles.head}>
        <View style={[styles.title, !valid && styles.faint]}>
          <Text style={styles.name}>{couponName(coupon)}</Text>
          {valid ? null : <Badge text="Inactive" color={palette.cardText} backgroundColor={palette.border} />}
          {hasExpired ? <Badge text="Expired" color={palette.red} backgroundColor="#FDECEC" /> : null}
        </View>
        <Touchable hitSlop={12} accessibilityLabel={`Delete ${couponName(coupon)}`} onPress={onDelete}>
          <Icon set="MaterialIcons" name="delete-outline" size={24} color="#E53E3E" />
        </Touchable>
      </View>
      <View style={[styles.body, !valid && styles.faint]}>
        {value ? <Text style={styles.value}>{`${value} off`}</Text> : null}
        <View style={styles.details}>
          {duration ? (
            <Detail label="Duration" value={durationTexts[duration](duration_in_months ?? undefined)} />
          ) : null}
          {redeem_by ? (
            <Detail label="Expires" value={dayOf(redeem_by)} color={hasExpired ? palette.red : undefined} />
          ) : null}
          {max_redemptions ? <Detail label="Max Uses" value={String(max_redemptions)} /> : null}
          {times_redeemed > 0 ? (
            <Detail label="Used" value={`${times_redeemed} time${times_redeemed === 1 ? '' : 's'}`} />
          ) : null}
        </View>
        {metadata?.description ? <Detail label="Description" value={metadata.description} /> : null}
        {codes.length > 0 ? (
          <View style={styles.codes}>
            <Text style={styles.label}>Promo Codes:</Text>
            {codes.map(({id, code}) => (
              <Badge key={id} text={code} color={palette.cardTitle} backgroundColor={palette.borderLight} />
            ))}
          </View>
        ) : null}
      </View>
    </View>
  )
}

const Detail = ({label, value, color}: {label: string; value: string; color?: string}) => (
  <View style={styles.detail}>
    <Text style={styles.label}>{label}</Text>
    <Text style={[styles.text, color ? {color} : null]}>{value}</Text>
  </View>
)

const Badge = ({text, color, backgroundColor}: {text: string; color: string; backgroundColor: string}) => (
  <Text style={[styles.badge, {color, backgroundColor}]}>{text}</Text>
)

const styles = StyleSheet.create({
  card: {gap: 10, marginVertical: 8},
  head: {flexDirection: 'row', alignItems: 'flex-start', gap: 12},
  title: {flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8},
  faint: {opacity: 0.6},
  name: {fontSize: 17, fontWeight: 'bold', color: palette.cardTitle},
  badge: {
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '600',
  },
  body: {gap: 12},
  value: {fontSize: 24, fontWeight: 'bold', color: asTextOnWhite(palette.green)},
  details: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: 24,
    rowGap: 10,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: palette.borderLight,
  },
  detail: {gap: 2},
  label: {fontSize: 13, color: palette.cardTextMuted},
  text: {fontSize: 15, lineHeight: 21, color: palette.cardTitle},
  codes: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8},
})
