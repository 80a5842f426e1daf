import {useEffect} from 'react'
import {RefusedError} from '#/core/outcomes'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {showToast} from '#/ui/Toast'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {useWhen} from '#/ui/useWhen'

const hint = 'You can create discounts in the Discount Management section.'

const readCoupons = async () => (await Database.stripeConnectedAccountFetchCoupons({active: true})).coupons?.data ?? []

function showFailure(failure: Error) {
  if (failure instanceof RefusedError) showToast('info', 'No Discounts Available', failure.message || hint)
  else showToast('error', 'Error', failure.message || 'Failed to load discounts. Please try again.')
}

async function readProducts() {
  const {data} = await Database.fetchStripeConnectedAccountProducts()
  return Array.isArray(data) ? data : []
}

/**
 * Products and discounts for an invoice, undefined while loading, and the app's fees. Reloads the products when
 * `needsCurrentProducts` becomes true.
 */
export function useOffers(needsCurrentProducts: boolean) {
  const products = useRead(readProducts, [])
  const coupons = useRead(readCoupons, [])
  const commerce = useRead(() => Database.fetchCommerce(), [])

  // Since the screen opened, prices may have changed and products may have been deleted.
  useWhen(needsCurrentProducts, () => void products.refetchSilently())

  // The admin may have created a discount on the screen for discounts.
  useOnRefocus(() => void coupons.refetchSilently())
  const hasNone = coupons.value?.length === 0
  const {failure} = coupons
  useEffect(() => {
    if (failure) showFailure(failure)
    else if (hasNone) showToast('info', 'No Active Discounts', hint)
  }, [failure, hasNone])

  return {
    products: products.failure ? [] : products.value,
    coupons: failure ? [] : coupons.value,
    fees: commerce.value?.config ?? {},
  }
}
