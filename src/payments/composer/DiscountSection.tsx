import {StyleSheet, View} from 'react-native'
import type {Coupon} from '#/core/paymentRecords'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {couponName, discountText} from '../coupons'
import {SectionButton} from '../SectionButton'
import {composerAccent} from './accent'
import {Section} from './Section'

type Props = {coupon: Coupon | null; onOpenSheet: () => void; onRemove: () => void}

export const DiscountSection = ({coupon, onOpenSheet, onRemove}: Props) => (
  <Section
    title="Discount"
    action={
      <SectionButton
        icon="add"
        color={composerAccent()}
        text={coupon ? 'Change Discount' : 'Add Discount'}
        onPress={onOpenSheet}
      />
    }
  >
    {coupon ? (
      <View style={styles.coupon}>
        <View style={styles.words}>
          <Text style={styles.name}>{couponName(coupon)}</Text>
          <Text style={styles.value}>{discountText(coupon)}</Text>
        </View>
        <Touchable hitSlop={10} accessibilityLabel="Remove discount" onPress={onRemove}>
          <Icon set="MaterialIcons" name="close" size={22} color={palette.gray} />
        </Touchable>
      </View>
    ) : (
      <View style={styles.none}>
        <Icon set="MaterialIcons" name="local-offer" size={22} color={palette.gray} />
        <Text style={styles.value}>No discount added</Text>
      </View>
    )}
  </Section>
)

const styles = StyleSheet.create({
  coupon: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderRadius: 10,
    backgroundColor: '#EBF8FF',
  },
  words: {flex: 1, gap: 2},
  name: {fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  value: {fontSize: 14, color: palette.cardText},
  none: {alignItems: 'center', gap: 6, paddingVertical: 8},
})
