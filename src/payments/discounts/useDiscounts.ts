import {useState} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {searchRecords} from '../searchRecords'
import {discountWords} from './discounts'

/** The app's discounts, those that can't be given any more too. Loaded anew, all of them are shown. */
export function useDiscounts() {
  const coupons = useRead(async () => (await Database.stripeConnectedAccountFetchCoupons()).coupons?.data ?? [], [])
  const [query, search] = useState('')
  const again = () => {
    search('')
    return coupons.again()
  }
  return {...coupons, shown: searchRecords(coupons.value ?? [], query, discountWords), query, search, again}
}
