import {type RefObject, useRef} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import type {Subscription} from '#/core/paymentRecords'
import {actionColor} from '#/money/actionColor'
import {customerOf} from '#/money/purchases'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {TextInput} from '#/ui/TextInput'
import {Touchable} from '#/ui/Touchable'
import {useBusy} from '#/ui/useBusy'
import {DetailRow} from '../details/DetailRow'
import {fetchSubscription} from './fetchSubscription'

type Props = {subscription: Subscription; onChange: (changes: Partial<Subscription>) => void}

const canBeCharged = (subscription: Subscription) =>
  Boolean(customerOf(subscription)?.invoice_settings?.default_payment_method)

/** How each invoice is paid: automatically, or by the customer. Admins can change this. */
export function BillingMethod({subscription, onChange}: Props) {
  const {id, collection_method, metadata} = subscription
  const showDialog = useDialog()
  const daysInput = useRef('30')
  const isCharged = collection_method === 'charge_automatically'
  const text = isCharged ? 'Charge automatically' : 'Send invoice'
  const hasPaymentMethod = canBeCharged(subscription)
  const color = asTextOnWhite(hasPaymentMethod ? actionColor() : palette.cardTitle)

  const change = useBusy(async () => {
    const next = isCharged ? 'send_invoice' : 'charge_automatically'
    const daysUntilDue = isCharged ? Number.parseInt(daysInput.current, 10) : null
    const isChanged = await save(
      Database.stripeConnectedAccountUpdateSubscriptionCollectionMethod(id, next, daysUntilDue),
      {title: 'Error', errorMessage: 'Failed to update payment method. Please try again.'},
    )
    if (!isChanged) return
    onChange({collection_method: next})
    const method = isCharged ? 'send invoice' : 'charge automatically'
    Util.alert('Payment Method Updated', `The subscription billing method has been changed to ${method}.`)
  })
  const confirm = () => {
    if (!isCharged || Number.parseInt(daysInput.current, 10) >= 0) return change.run()
    // The dialog has closed itself, so open it again.
    showConfirmation()
    Util.alert('Invalid Input', 'Please enter a valid number of days for the payment due date.')
  }
  const showConfirmation = () =>
    showDialog({
      title: 'Change Billing Method',
      message: isCharged
        ? 'Change this subscription from automatic payment to regular invoicing? Future invoices will be sent to the customer, and they will need to pay each one manually.'
        : "Change this subscription from sending invoices to automatic payment? The customer's default payment method will be charged automatically when each payment is due.",
      customView: isCharged ? <DaysField input={daysInput} /> : null,
      cancel: {text: 'Cancel'},
      confirm: {text: isCharged ? 'Change to Send Invoice' : 'Change to Auto-Charge', onPress: confirm},
    })
  const ask = useBusy(async () => {
    // The customer may have added or removed a payment method while this screen was open.
    const current = isCharged
      ? subscription
      : ((await fetchSubscription(subscription).catch(() => undefined)) ?? subscription)
    if (canBeCharged(current) !== hasPaymentMethod) onChange({customer: current.customer})
    if (!isCharged && !canBeCharged(current)) {
      Util.alert(
        'Payment Method Required',
        'The customer needs to have a default payment method set up before switching to automatic payments.',
      )
      return
    }
    Analytics.logEvent('touch_commerceSubscriptionDetails_changeBillingMethod')
    showConfirmation()
  })
  const isBusy = ask.isBusy || change.isBusy

  // Invoices that are paid by cash or check can't be charged automatically.
  if (metadata?.toBePaidOutOfBand) return <DetailRow label="Billing Method" value={text} />

  return (
    <DetailRow label="Billing Method">
      <Touchable style={styles.control} hitSlop={10} disabled={isBusy} aria-busy={isBusy} onPress={ask.run}>
        <Text style={[styles.value, {color}]}>{change.isBusy ? 'Processing...' : text}</Text>
        {isBusy ? <ActivityIndicator aria-hidden size="small" color={color} style={styles.spinner} /> : null}
        {!isBusy && (hasPaymentMethod || isCharged) ? <Icon icon={iconIDs['edit-2']} size={14} color={color} /> : null}
      </Touchable>
    </DetailRow>
  )
}

const DaysField = ({input}: {input: RefObject<string>}) => (
  <View style={styles.days}>
    <Text style={styles.daysText}>Payment due</Text>
    <TextInput
      accessibilityLabel="Days after invoice is sent"
      keyboardType="number-pad"
      maxLength={3}
      selectTextOnFocus
      style={styles.field}
      defaultValue={input.current}
      onChangeText={days => {
        input.current = days
      }}
    />
    <Text style={styles.daysText}>days after invoice is sent</Text>
  </View>
)

const styles = StyleSheet.create({
  control: {flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 6},
  // Keeps the height of the row.
  spinner: {marginVertical: -2},
  value: {flexShrink: 1, fontSize: 15, fontWeight: '500', textAlign: 'right'},
  days: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center', gap: 8},
  daysText: {fontSize: 15, color: palette.cardText},
  field: {
    width: 56,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: palette.borderStrong,
    borderRadius: 8,
    fontSize: 16,
    textAlign: 'center',
  },
})
