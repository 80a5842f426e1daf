import {useState} from 'react'
import {logUnexpectedError} from '#/core/outcomes'
import type {Invoice} from '#/core/paymentRecords'
import {Database} from '#/services/Database'
import {save} from '#/ui/save'
import {useNavigation} from '#/ui/useNavigation'
import {ConfirmedAction} from '../details/ConfirmedAction'

type Props = {
  invoice: Invoice
  /** Called with the current state of the invoice if the screen stays open. */
  onReload: (invoice: Invoice) => void
  onInvoiceUpdated?: () => void
}

/** Closes an unpaid invoice manually: marks it as paid by cash or check, or cancels it. */
export function SettleInvoice({invoice: {id, amount_due}, onReload, onInvoiceUpdated}: Props) {
  const navigation = useNavigation()
  const [isSettling, setIsSettling] = useState(false)

  const settle = async (request: Promise<unknown>, errorMessage: string) => {
    setIsSettling(true)
    const isSettled = await save(request, {title: 'Error', errorMessage})
    // Reload the lists also after a failure, since a colleague may have settled the invoice meanwhile.
    onInvoiceUpdated?.()
    if (isSettled && navigation.isFocused()) navigation.goBack()
    else
      await Database.stripeConnectedAccountFetchInvoice(id).then(reply => onReload(reply.invoice), logUnexpectedError)
    setIsSettling(false)
  }
  return (
    <>
      <ConfirmedAction
        text="Mark as Paid"
        busyText="Marking as Paid..."
        icon="check-circle-outline"
        color="#059669"
        disabled={isSettling}
        question={{
          title: 'Mark Invoice as Paid',
          message: 'Are you sure you want to mark this invoice as paid? This action cannot be undone.',
          no: 'No, Keep Unpaid',
          yes: 'Yes, Mark as Paid',
        }}
        onPress={() =>
          settle(
            Database.stripeConnectedAccountMarkInvoicePaid(id, amount_due),
            'Failed to mark invoice as paid. Please try again.',
          )
        }
      />
      <ConfirmedAction
        text="Cancel Invoice"
        busyText="Canceling..."
        icon="close"
        color="#DC2626"
        disabled={isSettling}
        question={{
          title: 'Cancel Invoice',
          message: 'Are you sure you want to cancel this invoice? This action cannot be undone.',
          no: 'No, Keep Invoice',
          yes: 'Yes, Cancel Invoice',
        }}
        onPress={() =>
          settle(Database.stripeConnectedAccountCancelInvoice(id), 'Failed to cancel invoice. Please try again.')
        }
      />
    </>
  )
}
