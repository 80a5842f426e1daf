import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Customer} from '#/core/paymentRecords'
import {useOnNextForeground} from '#/device/useOnNextForeground'
import {PaymentMethod} from '#/money/PaymentMethod'
import {recordIfExpanded} from '#/money/purchases'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {Icon} from '#/ui/icons/Icon'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {build} from '#build/build'
import {customerPortalURL, openCustomerPortal} from '../customerPortal'
import {DetailAction} from '../details/DetailAction'
import {AchDiscountBanner} from './AchDiscountBanner'

type Props = {
  customer: Customer
  /** Called when the payer returns from the payment processor's page. */
  onReturn: () => void
}

/** The payer's contact data and payment method, which is managed on the payment processor's page. */
export function OwnPaymentProfile({customer, onReturn}: Props) {
  const showDialog = useDialog()
  const commerce = useRead(() => Database.fetchCommerce(), [])
  const {name, email, phone, address, invoice_settings} = customer
  const method = recordIfExpanded(invoice_settings?.default_payment_method)
  const methodJSON = JSON.stringify(method)
  /**
   * The payment method before the payer opened the processor's page. While the current method is still the same, a note
   * says that a change may appear only after a restart of the app.
   */
  const [methodBefore, setMethodBefore] = useState<{json?: string}>()

  const refreshOnReturn = useOnNextForeground(onReturn)
  const manage = async () => {
    refreshOnReturn()
    if (await openCustomerPortal()) setMethodBefore({json: methodJSON})
  }
  const add = async () => {
    const url = await customerPortalURL({flowType: 'payment_method_update'})
    if (!url) return
    setMethodBefore({json: methodJSON})
    const openPage = () => {
      refreshOnReturn()
      Util.openURL(url)
    }
    showDialog({
      title: 'Add Payment Method',
      message:
        'Heads up: If you\'re linking your bank account, make sure to follow the full process to completion. Specifically, you must press the final "Add" button right after pressing the "Back to Vantilo" button, otherwise your bank won\'t get linked.',
      // `cancel` only means the left button.
      cancel: {text: '📖 Read Instructions', onPress: () => Util.openURL(build.paymentMethodHelpURL)},
      confirm: {text: '🏦 Begin Adding', color: '#059669', onPress: openPage},
    })
  }
  return (
    <TitledCard
      title="Payment Profile"
      icon={
        <Icon set="MaterialCommunityIcons" name={method ? 'bank-check' : 'bank'} size={24} color={palette.cardText} />
      }
    >
      <View>
        {[name, email, phone, address?.postal_code && `ZIP: ${address.postal_code}`].map(line =>
          line ? (
            <Text key={line} style={line === name ? styles.name : styles.line}>
              {line}
            </Text>
          ) : null,
        )}
      </View>
      {method ? <PaymentMethod paymentMethod={method} /> : null}
      {commerce.isLoading ? (
        // If the discount banner appeared after the button, it would push the button down while the payer taps it.
        <LoadingOrErrorView wait={commerce} isInline />
      ) : (
        <>
          <AchDiscountBanner
            discount={commerce.value?.config?.achDiscount}
            paysByBank={method?.type === 'us_bank_account'}
          />
          {method ? (
            <DetailAction text="Manage Payment Profile" icon="edit" onPress={manage} />
          ) : (
            <DetailAction text="Add Payment Method" icon="add" onPress={add} />
          )}
        </>
      )}
      {methodBefore && methodBefore.json === methodJSON ? (
        <Text role="status" style={styles.note}>
          Note: If you just updated your payment method, you may need to close and reopen this app once in order to see
          it here.
        </Text>
      ) : null}
    </TitledCard>
  )
}

const styles = StyleSheet.create({
  name: {fontSize: 17, fontWeight: '600', color: palette.cardTitle},
  line: {fontSize: 15, lineHeight: 22, color: palette.cardTextMuted},
  note: {fontSize: 14, lineHeight: 20, fontStyle: 'italic', color: palette.cardTextMuted},
})
