/*
 * Takes the payer from a button to a confirmed payment in two steps. `PayNow` only keeps whether
 * the dialog is open, while the invoice and the progress come from the `payment` object of
 * `usePayment`. A press reloads the invoice and opens `Confirmation`, whose slider starts the
 * payment. The dialog closes when the payment call has finished.
 */
import {useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import type {Invoice} from '#/core/paymentRecords'
import {actionColor} from '#/money/actionColor'
import {formatCents} from '#/money/amounts'
import {Analytics} from '#/services/Analytics'
import {Icon} from '#/ui/icons/Icon'
import {Modal} from '#/ui/Modal'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {DetailAction} from '../details/DetailAction'
import {SlideToPay} from './SlideToPay'
import type {usePayment} from './usePayment'

/** Button that pays an invoice. It opens a dialog first, in which the payer confirms the amount with a slider. */
export function PayNow({payment}: {payment: ReturnType<typeof usePayment>}) {
  const [isConfirming, setIsConfirming] = useState(false)
  const ask = () => {
    Analytics.logEvent('touch_paymentsCustomerInvoiceDetails_pay')
    // The reload isn't awaited, so the dialog opens at once with the invoice at hand. If the
    // reload brings another amount, the dialog shows it and starts the slider over.
    payment.reloadBeforePayment()
    setIsConfirming(true)
  }
  const pay = async () => {
    // Waiting here keeps the dialog open with its progress indicator. If the call rejects, the
    // next line doesn't run and the dialog stays open.
    await payment.pay()
    setIsConfirming(false)
  }
  // The dialog is mounted only while confirming, so each opening starts with an untouched slider.
  // If the payer closes it during a payment, the button still shows that it is busy.
  return (
    <>
      <DetailAction isMain text="Pay Now" icon="credit-card" color="#047857" isBusy={payment.isPaying} onPress={ask} />
      {isConfirming ? (
        <Confirmation
          invoice={payment.invoice}
          isPaying={payment.isPaying}
          onPay={() => void pay()}
          onClose={() => setIsConfirming(false)}
        />
      ) : null}
    </>
  )
}

/**
 * `isPaying` replaces the slider with the progress indicator, so a second confirmation can't be
 * given while a payment is pending.
 */
type ConfirmationProps = {invoice: Invoice; isPaying: boolean; onPay: () => void; onClose: () => void}

/** Shows the amount and asks the payer to confirm it. Closing the dialog doesn't stop a pending payment. */
function Confirmation({invoice: {id, number, amount_due}, isPaying, onPay, onClose}: ConfirmationProps) {
  // Both the text that the payer confirms and the slider's `key`. A reload that leaves the amount
  // the same therefore doesn't disturb a slide in progress.
  const amount = formatCents(amount_due)
  const color = actionColor()
  // `onRequestClose` handles Android's back button like the close button. An invoice without a
  // number is named by the last eight characters of its ID: 'in_ABCDEFGHIJ' becomes 'CDEFGHIJ'.
  return (
    <Modal
      transparent
      visible
      statusBarTranslucent
      animationType="fade"
      label="Complete Payment"
      onRequestClose={onClose}
    >
      <View style={styles.backdrop}>
        <View style={styles.card}>
          <View style={styles.header}>
            <Text style={styles.title}>Complete Payment</Text>
            <Touchable accessibilityLabel="Close" hitSlop={12} onPress={onClose}>
              <Icon set="MaterialIcons" name="close" size={24} color={palette.cardTextMuted} />
            </Touchable>
          </View>
          <Text style={styles.amount}>{amount}</Text>
          <Text style={styles.number}>{`Invoice #${number || id.slice(-8)}`}</Text>
          {isPaying ? (
            <View role="status" style={styles.paying}>
              <ActivityIndicator aria-hidden size="large" color={color} />
              <Text style={styles.payingText}>Processing payment...</Text>
            </View>
          ) : (
            // If the amount changes while the dialog is open, `key` resets the slider: the payer has to confirm the new
            // amount. The server refuses a payment of the previous one.
            <SlideToPay key={amount} amount={amount} color={color} onConfirm={onPay} />
          )}
          <View style={styles.secure}>
            <Icon set="MaterialIcons" name="lock" size={14} color={palette.cardTextMuted} />
            <Text style={styles.secureText}>Secure Payment</Text>
          </View>
        </View>
      </View>
    </Modal>
  )
}

/**
 * The half-transparent backdrop shows the screen behind it only because the modal is
 * `transparent`. The card fills narrow screens up to the padding, and stops growing at 400.
 */
const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 20,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  card: {width: '100%', maxWidth: 400, padding: 20, borderRadius: 20, backgroundColor: 'white'},
  header: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  title: {fontSize: 18, fontWeight: 'bold', color: palette.cardTitle},
  amount: {marginTop: 20, fontSize: 40, fontWeight: 'bold', textAlign: 'center', color: palette.cardTitle},
  number: {marginBottom: 16, fontSize: 14, textAlign: 'center', color: palette.cardTextMuted},
  paying: {height: 80, alignItems: 'center', justifyContent: 'center', gap: 8},
  payingText: {fontSize: 15, color: palette.cardText},
  secure: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6, marginTop: 12},
  secureText: {fontSize: 13, color: palette.cardTextMuted},
})
