import {useEffect, useEffectEvent, useState} from 'react'
import type {Coupon} from '#/core/paymentRecords'
import {Database} from '#/services/Database'
import {notify} from '#/ui/Notice'
import {searchRecords} from '../searchRecords'
import {discountWords} from './discounts'

/** The app's discounts, those that can't be given any more too. Loaded anew, all of them are shown. */
export function useDiscounts() {
  const [all, setAll] = useState<Coupon[]>()
  const [shown, setShown] = useState<Coupon[]>([])
  const [query, setQuery] = useState('')
  const [isLoading, setIsLoading] = useState(true)
  const [failure, setFailure] = useState<Error>()

  const load = async () => {
    setIsLoading(true)
    try {
      const {coupons} = await Database.stripeConnectedAccountFetchCoupons()
      setAll(coupons?.data ?? [])
      setShown(coupons?.data ?? [])
    } catch (error) {
      const reason = error instanceof Error ? error : new Error()
      setFailure(reason)
      // Without a list, the screen itself says why.
      if (all) notify('error', 'Error', reason.message || 'Failed to fetch discounts')
    }
    setIsLoading(false)
  }
  const begin = useEffectEvent(() => void load())
  useEffect(() => begin(), [])

  const search = (text: string) => {
    setQuery(text)
    setShown(searchRecords(all ?? [], text, discountWords))
  }
  // Once there is a list, it stays, whatever fails later.
  return {shown, query, search, isLoading, failure: all ? undefined : failure, again: load}
}
