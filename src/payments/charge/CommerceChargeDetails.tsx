import {StyleSheet, View} from 'react-native'
import type {Charge} from '#/core/paymentRecords'
import type {ScreenProps} from '#/core/routes'
import {ChildInformation} from '#/people/ChildInformation'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {DetailRow} from '../details/DetailRow'
import {DetailScreen} from '../details/DetailScreen'
import {helpDialog} from '../helpDialog'
import {ChargeSummary} from './ChargeSummary'
import {PurchaseDetails} from './PurchaseDetails'
import {useCheckoutSession} from './useCheckoutSession'

/** A payment without an invoice, as payments admins see it. */
export function CommerceChargeDetails({route}: ScreenProps<'commerceChargeDetails'>) {
  const {charge} = route?.params ?? {}
  const purchase = useCheckoutSession(charge)
  const {receipt_url: receipt, stripeURL: stripe} = charge ?? {}

  return (
    <DetailScreen title="Payment Details" help={helpDialog('payments', 'payment tracking')}>
      {charge ? (
        <>
          <ChargeSummary charge={charge} session={purchase.session} payer={<Payer {...charge.billing_details} />}>
            <DetailRow icon="receipt" label="Receipt" value={receipt && 'View Receipt'} url={receipt} />
            <DetailRow icon="dashboard" label="Stripe Dashboard" value={stripe && 'View in Stripe'} url={stripe} />
          </ChargeSummary>
          <PurchaseDetails {...purchase} />
          <ChildInformation
            childID={charge.metadata?.wfChildID}
            icon={<Icon set="MaterialIcons" name="group" size={22} color={palette.cardTextMuted} />}
          />
        </>
      ) : null}
    </DetailScreen>
  )
}

const Payer = ({name, email}: NonNullable<Charge['billing_details']>) => (
  <View style={styles.payer}>
    <Text style={styles.name}>{name || 'Customer'}</Text>
    {email ? <Text style={styles.email}>{email}</Text> : null}
  </View>
)

const styles = StyleSheet.create({
  payer: {alignItems: 'center', marginBottom: 8},
  name: {fontSize: 20, fontWeight: '600', textAlign: 'center', color: palette.cardTitle},
  email: {fontSize: 14, color: palette.cardTextMuted},
})
