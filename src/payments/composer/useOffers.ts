import {useEffect, useState} from 'react'
import {Refused} from '#/core/outcomes'
import type {Coupon, Product} from '#/core/paymentRecords'
import type {Navigation} from '#/core/routes'
import type {CommerceConfig} from '#/data/commerce'
import {Database} from '#/services/Database'
import {notify} from '#/ui/Notice'
import {useReturn} from '#/ui/useReturn'

const hint = 'You can create discounts in the Discount Management section.'

const readCoupons = async () => (await Database.stripeConnectedAccountFetchCoupons({active: true})).coupons?.data ?? []

async function activeCoupons() {
  try {
    const found = await readCoupons()
    if (found.length === 0) notify('info', 'No Active Discounts', hint)
    return found
  } catch (error) {
    const message = error instanceof Error ? error.message : ''
    if (error instanceof Refused) notify('info', 'No Discounts Available', message || hint)
    else notify('error', 'Error', message || 'Failed to load discounts. Please try again.')
    return []
  }
}

async function catalogue() {
  const {data} = await Database.fetchStripeConnectedAccountProducts()
  return Array.isArray(data) ? data : []
}

/** What can be put on a bill, and the fees that the app adds. Undefined while it is on its way. */
export function useOffers(navigation: Navigation, isNeeded: boolean) {
  const [products, setProducts] = useState<Product[]>()
  const [coupons, setCoupons] = useState<Coupon[]>()
  const [fees, setFees] = useState<CommerceConfig>({})

  // Prices may have changed since the screen opened, and products may be gone.
  // biome-ignore lint/correctness/useExhaustiveDependencies: read at first, and whenever somebody chooses or bills.
  useEffect(() => {
    if (products && !isNeeded) return
    catalogue().then(setProducts, error => {
      console.warn('The products could not be read', error)
      setProducts(known => known ?? [])
    })
  }, [isNeeded])
  useEffect(() => {
    void activeCoupons().then(setCoupons)
    Database.fetchCommerce().then(
      commerce => setFees(commerce?.config ?? {}),
      () => {},
    )
  }, [])
  // Where discounts are made, there may be a new one.
  useReturn(navigation, () => void readCoupons().then(setCoupons, () => {}))
  return {products, coupons, fees}
}
