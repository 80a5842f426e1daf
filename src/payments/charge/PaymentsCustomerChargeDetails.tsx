import type {ScreenProps} from '#/core/routes'
import {ChildInformation} from '#/people/ChildInformation'
import {Util} from '#/services/Util'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {useScreenView} from '#/ui/useScreenView'
import {DetailAction} from '../details/DetailAction'
import {DetailScreen} from '../details/DetailScreen'
import {ChargeSummary} from './ChargeSummary'
import {PurchaseDetails} from './PurchaseDetails'
import {useCheckoutSession} from './useCheckoutSession'

/** A payment without an invoice, as its payer sees it. */
export function PaymentsCustomerChargeDetails({route}: ScreenProps<'paymentsCustomerChargeDetails'>) {
  const {charge} = route?.params ?? {}
  const purchase = useCheckoutSession(charge)
  useScreenView('paymentsCustomerChargeDetails')
  const receipt = charge?.receipt_url

  return (
    <DetailScreen title="Purchase Details">
      {charge ? (
        <>
          <ChargeSummary charge={charge} session={purchase.session}>
            {receipt ? (
              <DetailAction text="View Receipt" icon="receipt-long" onPress={() => Util.openURL(receipt)} />
            ) : null}
          </ChargeSummary>
          <PurchaseDetails {...purchase} />
          <ChildInformation
            childID={charge.metadata?.wfChildID}
            isPayer
            icon={<Icon icon="people" size={20} color={palette.cardTextMuted} />}
          />
        </>
      ) : null}
    </DetailScreen>
  )
}
