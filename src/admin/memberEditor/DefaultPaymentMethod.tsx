import {PaymentMethod} from '#/money/PaymentMethod'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {useRead} from '#/ui/reading'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'

/** The member's default payment method. Renders nothing while it is loading, or if that fails. */
export function DefaultPaymentMethod({userID}: {userID: string}) {
  const customer = useRead(
    () =>
      Database.stripeConnectedAccountFetchCustomer({
        userID,
        createCustomerIfDoesntExist: true,
        expandDefaultPaymentMethod: true,
      }),
    [userID],
  ).value
  if (!customer?.id) return null

  const {invoice_settings, stripeURL} = customer
  const paymentMethod = invoice_settings?.default_payment_method
  return (
    <>
      <SectionHeading>Payment Method</SectionHeading>
      {paymentMethod && typeof paymentMethod === 'object' ? (
        <PaymentMethod paymentMethod={paymentMethod} />
      ) : (
        <Text>This member has not yet added a payment method to their payment profile.</Text>
      )}
      {stripeURL ? <Button text="View in Stripe" small flat outline onPress={() => Util.openURL(stripeURL)} /> : null}
    </>
  )
}
