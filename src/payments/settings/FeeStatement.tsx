import {StyleSheet, View} from 'react-native'
import type {VantiloFees} from '#/core/paymentRequests'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'
import {build} from '#build/build'
import {type FeeLine, feeStatement, platformFeeInPercent, recommendedServiceFee} from '../fees'

type Props = {fees?: VantiloFees}

const color = Glob.get('vantiloColor')

/** The fees of the payment processor and the platform. */
export function FeeStatement({fees}: Props) {
  const navigation = useNavigation()
  const statement = feeStatement(fees)
  const isRecommended = Rex.getConfig()?.commerceBillingEnabled && platformFeeInPercent(fees) > 0
  const link = (text: string, url: string) => (
    <Touchable role="link" hitSlop={10} onPress={() => navigation.push('webNav', {title: 'Stripe Fees', url})}>
      <Text style={styles.link}>{text}</Text>
    </Touchable>
  )
  return (
    <>
      {statement.overall ? (
        <View style={styles.block}>
          <Lines lines={statement.overall} />
          <View style={styles.divider} />
          <Lines lines={statement.invoicing} />
        </View>
      ) : (
        <>
          <PaymentMethodFees icon="credit-card" lines={statement.card} />
          <PaymentMethodFees icon="university" lines={statement.ach} />
        </>
      )}
      <Text style={styles.small}>
        Stripe may charge your account other fees related to product usage, such as a 0.4% fee for Invoicing (one-time
        charges) or a 0.7% fee for Billing (recurring charges).
        {isRecommended ? (
          <>
            {' '}
            <Text style={styles.advice}>
              We recommend adding a {recommendedServiceFee(fees)}% Sevice Fee and a 3% ACH Discount in order to offset
              100% of your percentage-based fees.
            </Text>{' '}
            Disclaimer: This is not legal or financial advice. Please review Stripe's fees as listed on their website.
          </>
        ) : null}
      </Text>
      {link('View detailed Stripe fees', build.stripePricingURL)}
      {link('View our breakdown of Stripe fees', build.paymentsGuides.fees)}
    </>
  )
}

/** The fees for one payment method. The first line is their sum. */
const PaymentMethodFees = ({icon, lines: [heading, ...lines]}: {icon: string; lines: FeeLine[]}) => (
  <View style={styles.block}>
    <View style={styles.line}>
      <Icon set="FontAwesome5" name={icon} size={16} color={color} />
      <Text style={[styles.label, styles.heading]}>{heading?.label}</Text>
      <Text style={styles.heading}>{heading?.value}</Text>
    </View>
    <Lines lines={lines} />
  </View>
)

const Lines = ({lines}: {lines: FeeLine[]}) =>
  lines.map(({label, value}) => (
    <View key={label} style={styles.line}>
      <Text style={styles.label}>{label}</Text>
      <Text style={styles.value}>{value}</Text>
    </View>
  ))

const styles = StyleSheet.create({
  block: {gap: 8, padding: 14, borderRadius: 12, backgroundColor: palette.paleBackground},
  line: {flexDirection: 'row', alignItems: 'center', gap: 8},
  label: {flex: 1, fontSize: 15, color: palette.cardText},
  value: {fontSize: 15, fontWeight: '500', color: palette.cardTitle},
  heading: {fontSize: 16, fontWeight: 'bold', color: palette.cardTitle},
  divider: {height: 1, backgroundColor: palette.border},
  small: {fontSize: 13, lineHeight: 19, color: palette.cardTextMuted},
  advice: {fontSize: 13, fontWeight: '600', color: palette.cardTitle},
  link: {paddingVertical: 3, fontSize: 14, fontWeight: '600', color},
})
