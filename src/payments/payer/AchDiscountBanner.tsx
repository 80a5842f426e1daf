/*
 * Tells the payer about the discount for bank payments in one of two forms: a tinted confirmation
 * if they already pay by bank, else a neutral invitation to connect an account. Both are built
 * from the same percentage and threshold.
 */
import {StyleSheet, View} from 'react-native'
import {getSuperLightColor} from '#/core/colors'
import type {FeeOrDiscount} from '#/core/paymentRequests'
import {actionColor} from '#/money/actionColor'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnTint} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {percentText} from '../fees'

type Props = {discount?: FeeOrDiscount; paysByBank: boolean}

/** What the payer saves by paying from a bank account, or could save. Hidden if the app has no such discount. */
export function AchDiscountBanner({discount, paysByBank}: Props) {
  // A percentage of zero hides the banner even if the discount is enabled, so it can't offer to
  // save 0%.
  if (!discount?.enabled || !discount.percent) return null
  const percent = `${percentText(discount.percent, 1)}%`
  const threshold = discount.thresholdDollarValue || 0
  // The phrase brings its own leading space, so both sentences also read well without it. A
  // threshold of 50 gives " on payments over $50", and a missing one gives nothing.
  const from = threshold > 0 ? ` on payments over $${threshold}` : ''
  const accent = actionColor()
  if (paysByBank) {
    // Derived from the same accent as the light background, so that icon and text stay legible on
    // it.
    const color = asTextOnTint(accent)
    return (
      <View style={[styles.banner, {backgroundColor: getSuperLightColor(accent)}]}>
        <Icon set="MaterialCommunityIcons" name="bank-check" size={24} color={color} />
        <Text style={[styles.text, {color}]}>{`You're saving ${percent}${from} by using bank payments!`}</Text>
      </View>
    )
  }
  return (
    <View style={styles.banner}>
      <Icon set="MaterialCommunityIcons" name="bank" size={24} color={palette.cardText} />
      <View style={styles.text}>
        <Text style={styles.title}>{`Save ${percent} with Bank Payments`}</Text>
        <Text style={styles.detail}>{`Connect your bank account${from} and save on fees`}</Text>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    borderRadius: 12,
    backgroundColor: '#F1F4F8',
  },
  text: {flex: 1, fontSize: 14, lineHeight: 20},
  title: {fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  detail: {fontSize: 14, lineHeight: 20, color: palette.cardText},
})
