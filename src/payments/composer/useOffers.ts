import {useEffect} from 'react'
import {Refused} from '#/core/outcomes'
import {Database} from '#/services/Database'
import {notify} from '#/ui/Notice'
import {useRead} from '#/ui/reading'
import {useReturn} from '#/ui/useReturn'
import {useWhen} from '#/ui/useWhen'

const hint = 'You can create discounts in the Discount Management section.'

const readCoupons = async () => (await Database.stripeConnectedAccountFetchCoupons({active: true})).coupons?.data ?? []

function tellFailure(failure: Error) {
  if (failure instanceof Refused) notify('info', 'No Discounts Available', failure.message || hint)
  else notify('error', 'Error', failure.message || 'Failed to load discounts. Please try again.')
}

async function readProducts() {
  const {data} = await Database.fetchStripeConnectedAccountProducts()
  return Array.isArray(data) ? data : []
}

/** What can be put on a bill, and the fees that the app adds. Undefined while it is on its way. */
export function useOffers(isNeeded: boolean) {
  const products = useRead(readProducts, [])
  const coupons = useRead(readCoupons, [])
  const commerce = useRead(() => Database.fetchCommerce(), [])

  // Prices may have changed since the screen opened, and products may be gone.
  useWhen(isNeeded, () => void products.refresh())

  // Where discounts are made, there may be a new one.
  useReturn(() => void coupons.refresh())
  const hasNone = coupons.value?.length === 0
  const {failure} = coupons
  useEffect(() => {
    if (failure) tellFailure(failure)
    else if (hasNone) notify('info', 'No Active Discounts', hint)
  }, [failure, hasNone])

  return {
    products: products.failure ? [] : products.value,
    coupons: failure ? [] : coupons.value,
    fees: commerce.value?.config ?? {},
  }
}
