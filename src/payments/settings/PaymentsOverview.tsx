import {StyleSheet, View} from 'react-native'
import type {CommerceConfig} from '#/data/commerce'
import {PaymentNotice} from '#/money/PaymentNotice'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {FoldingCard} from '#/ui/FoldingCard'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {build} from '#build/build'
import {DetailRow} from '../details/DetailRow'
import {FeeStructure} from './FeeStructure'
import {SetupGuideButton} from './SetupGuideButton'
import type {PaymentSettings} from './subscribeToPaymentSettings'

type Props = {
  config: CommerceConfig
  account: NonNullable<PaymentSettings['account']>
  onConfigure: () => Promise<void>
}

const color = Glob.get('vantiloColor')

/**
 * Shown when the app's payment account can accept payments. Contains the state of the account, what payments cost, and
 * the fees and discounts for payers.
 */
export function PaymentsOverview({config, account, onConfigure}: Props) {
  const navigation = useNavigation()
  const {payouts_enabled, email, business_profile} = account
  const address = business_profile?.support_address
  return (
    <View style={styles.page}>
      <View style={styles.state}>
        <Icon set="FontAwesome5" name="check-circle" size={28} color="#1E8E4E" />
        <Text style={styles.title}>
          {payouts_enabled ? 'Your account is set up' : "You're ready to accept payments"}
        </Text>
      </View>
      {payouts_enabled ? null : <PayoutsNotice onConfigure={onConfigure} />}
      <Text style={styles.text}>
        You can manage your account here, or view even more details and settings in your Stripe dashboard.
      </Text>

      <FoldingCard title="Account Info" icon={<Icon set="FontAwesome5" name="user" size={20} color={color} />}>
        <View>
          <DetailRow label="Name" value={business_profile?.name} />
          <DetailRow label="Email" value={email} />
          <DetailRow label="Location" value={address && `${address.city}, ${address.state}`} />
        </View>
        <Button
          outline
          color={color}
          text="Edit Configuration"
          icon={{set: 'FontAwesome5', name: 'edit'}}
          onPress={onConfigure}
        />
      </FoldingCard>
      <FeeStructure config={config} />

      <Button
        color={color}
        text="Stripe Dashboard"
        icon={{set: 'MaterialIcons', name: 'open-in-new'}}
        onPress={() => navigation.push('webNav', {title: 'Stripe Dashboard', url: build.stripeDashboardURL})}
      />
      {Rex.getConfig()?.wrenfieldIntegrationEnabled ? <SetupGuideButton small flat text="Setup Guide" /> : null}
    </View>
  )
}

const PayoutsNotice = ({onConfigure}: Pick<Props, 'onConfigure'>) => (
  <PaymentNotice
    tone="amber"
    icon="info"
    title="Payouts are not enabled at the moment."
    lines={['You can accept payments, but funds will be held in Stripe until verification completes.']}
  >
    <Button
      outline
      flat
      color="#B45309"
      text="Check your payouts status"
      icon={{set: 'MaterialIcons', name: 'open-in-new'}}
      onPress={onConfigure}
    />
  </PaymentNotice>
)

const styles = StyleSheet.create({
  page: {gap: 16, paddingTop: 10},
  state: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10},
  title: {flexShrink: 1, fontSize: 20, fontWeight: 'bold', color: palette.textPrimary},
  text: {fontSize: 16, lineHeight: 23, textAlign: 'center', color: palette.textBody},
})
