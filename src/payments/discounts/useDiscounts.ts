import {useState} from 'react'
import {Database} from '#/services/Database'
import {searchRecords} from '../searchRecords'
import {useReload} from '../useReload'
import {discountWords} from './discounts'

const readCoupons = async () => (await Database.stripeConnectedAccountFetchCoupons()).coupons?.data ?? []

/** The app's discounts, those that can't be given any more too. Loaded anew, all of them are shown. */
export function useDiscounts() {
  // After a change, nobody should look for it in the list before.
  const coupons = useReload(readCoupons)
  const [query, search] = useState('')
  const again = () => {
    search('')
    return coupons.again()
  }
  return {...coupons, shown: searchRecords(coupons.value ?? [], query, discountWords), query, search, again}
}
