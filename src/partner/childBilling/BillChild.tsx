import {useState} from 'react'
import {reasonOf} from '#/core/outcomes'
import type {Child} from '#/core/partnerRecords'
import type {ListedMember} from '#/core/records'
import {childToBill} from '#/money/childToBill'
import {PaymentNotice} from '#/money/PaymentNotice'
import {recordIfExpanded} from '#/money/purchases'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'
import {useNavigation} from '#/ui/useNavigation'

type Props = {child: Child; payer: ListedMember; onBilled: () => void}

/** A button to bill the child's payer. */
export function BillChild({child, payer: {uid}, onBilled}: Props) {
  const navigation = useNavigation()
  const [isBilled, setIsBilled] = useState(false)

  const bill = async () => {
    setIsBilled(false)
    Analytics.logEvent('touch_wfChildDetails_billChild', {childID: child.id, billingUserID: uid})
    try {
      // The bill's discount depends on the payer's default payment method. Reads it only now, since the payer may
      // change it at any time.
      const customer = await Database.stripeConnectedAccountFetchCustomer({
        userID: uid,
        expandDefaultPaymentMethod: true,
      })
      if (!navigation.isFocused()) return
      const defaultPaymentMethod = recordIfExpanded(customer.invoice_settings?.default_payment_method)
      navigation.push('commerceCreateInvoice', {
        selectedAccounts: [childToBill(child, uid, defaultPaymentMethod)],
        // `isDone` is false if some items still have to be billed.
        onInvoiceCreated: (_, isDone) => {
          setIsBilled(isDone)
          onBilled()
        },
      })
    } catch (error) {
      Util.alert("That didn't load", reasonOf(error))
    }
  }
  return (
    <>
      {isBilled ? (
        <PaymentNotice
          tone="green"
          icon="check-circle"
          lines={[`Successfully billed ${child.first_name ?? ''}'s account.`]}
        />
      ) : null}
      <Button
        text={isBilled ? 'Bill Again' : `Bill ${child.first_name ?? ''}'s Account`}
        icon="money"
        color={palette.green}
        textStyle={{fontWeight: 'bold'}}
        onPress={bill}
      />
    </>
  )
}
