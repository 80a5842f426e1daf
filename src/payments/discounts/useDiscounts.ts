import {useState} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {searchRecords} from '../searchRecords'
import {discountWords} from './discounts'

/** The app's discounts, those that can't be given any more too. Loaded anew, all of them are shown. */
export function useDiscounts() {
  const coupons = useRead(async () => (await Database.stripeConnectedAccountFetchCoupons()).coupons?.data ?? [], [])
  const [query, search] = useState('')
  /** After a change, nobody should look for it in the list before. */
  const [isReloading, setIsReloading] = useState(false)
  const again = async () => {
    search('')
    setIsReloading(true)
    await coupons.again()
    setIsReloading(false)
  }
  const isLoading = coupons.isLoading || isReloading
  return {...coupons, isLoading, shown: searchRecords(coupons.value ?? [], query, discountWords), query, search, again}
}
