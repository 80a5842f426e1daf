import type {ScreenProps} from '#/core/routes'
import {useScreenView} from '#/ui/useScreenView'
import {helpDialog} from '../helpDialog'
import {useStartProcessorSession} from '../useStartProcessorSession'
import {FlaggedPayments} from './FlaggedPayments'
import {unpaidInvoices} from './kinds'
import {RecordList} from './RecordList'
import {useTotalDue} from './useTotalDue'

/** All open invoices of the app. */
export function OpenInvoices({navigation}: ScreenProps<'openInvoices'>) {
  const due = useTotalDue()
  useScreenView('openInvoices', {tutorialTask: 'viewAdminOpenInvoices'})
  useStartProcessorSession()
  return (
    <RecordList
      title="Open Invoices"
      help={helpDialog('open invoices', 'billing')}
      top={<FlaggedPayments screen="openInvoices" />}
      kind={unpaidInvoices}
      total={{label: 'Total Outstanding', cents: due.total.value, wait: due.total}}
      viewAllEvent="touch_openInvoices_viewAllUnpaidInvoices"
      onOpen={(invoice, onChanged) => {
        const onInvoiceUpdated = () => {
          onChanged()
          due.reload()
        }
        navigation.push('commerceInvoiceDetails', {invoice, onInvoiceUpdated})
      }}
    />
  )
}
