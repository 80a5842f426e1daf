/*
 * Shows the payment history below a card that links to the revenue chart on the web.
 * `RecordListScreen` loads, searches and draws the entries according to `paymentKind`. Tapping an
 * entry leaves the choice of screen to `openPayment`, which also receives the callback that
 * reloads the list.
 */
import type {ScreenProps} from '#/core/routes'
import {openPayment} from '#/money/openPayment'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {useScreenView} from '#/ui/useScreenView'
import {helpDialog} from '../helpDialog'
import {useRequestProcessorSession} from '../useRequestProcessorSession'
import {paymentKind} from './kinds'
import {RecordListScreen} from './RecordListScreen'
import {WebVersionLink} from './WebVersionLink'

/** All payments to the app, including those by cash or check. */
export function PaymentHistory({navigation}: ScreenProps<'paymentHistory'>) {
  useScreenView('paymentHistory', {tutorialTask: 'viewAdminPaymentHistory'})
  // Only the request is required. Nothing here uses the session.
  useRequestProcessorSession()
  // No `total` is passed, so the card has no sum above the entries and its error display depends
  // on the list alone.
  return (
    <RecordListScreen
      title="Payment History"
      help={helpDialog('payment history', 'payment tracking')}
      top={
        <WebVersionLink
          title="Revenue Overview"
          icon={<Icon set="MaterialCommunityIcons" name="chart-line" size={24} color={palette.cardText} />}
          text="Open the web version of Vantilo to view a detailed chart of revenue over time."
          screen="paymentHistory"
          toggle="toggleRevenueOverview"
        />
      }
      kind={paymentKind}
      viewAllEvent="touch_paymentHistory_viewAllPayments"
      onOpen={(entry, onChanged) => openPayment(entry, navigation, onChanged)}
    />
  )
}
