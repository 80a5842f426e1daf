/*
 * Shows the unpaid invoices with their outstanding total. `RecordListScreen` loads and draws the
 * list, while the total comes from a separate read made here. Opening an invoice hands its details
 * screen a callback that refreshes both.
 */
import type {ScreenProps} from '#/core/routes'
import {useScreenView} from '#/ui/useScreenView'
import {helpDialog} from '../helpDialog'
import {useRequestProcessorSession} from '../useRequestProcessorSession'
import {FlaggedPaymentsLink} from './FlaggedPaymentsLink'
import {unpaidInvoiceKind} from './kinds'
import {RecordListScreen} from './RecordListScreen'
import {useTotalDue} from './useTotalDue'

/** All open invoices of the app. */
export function OpenInvoices({navigation}: ScreenProps<'openInvoices'>) {
  const due = useTotalDue()
  useScreenView('openInvoices', {tutorialTask: 'viewAdminOpenInvoices'})
  // Only the request is required. Nothing here uses the session.
  useRequestProcessorSession()
  return (
    <RecordListScreen
      title="Open Invoices"
      help={helpDialog('open invoices', 'billing')}
      top={<FlaggedPaymentsLink screen="openInvoices" />}
      kind={unpaidInvoiceKind}
      total={{label: 'Total Outstanding', cents: due.total.value, wait: due.total}}
      viewAllEvent="touch_openInvoices_viewAllUnpaidInvoices"
      onOpen={(invoice, onChanged) => {
        // `onChanged` reloads only the list. Without `due.reload()`, the total would still include
        // an invoice that has just been paid.
        const onInvoiceUpdated = () => {
          onChanged()
          due.reload()
        }
        navigation.push('commerceInvoiceDetails', {invoice, onInvoiceUpdated})
      }}
    />
  )
}
