import {use} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {ShopContext} from './Shop'

/** The product of a block, or null until it is loaded. Visitors may load a single product, but not the list. */
export function useProduct(productID?: string | null) {
  const listed = use(ShopContext).products.find(({id}) => id === productID)
  const isAsked = Boolean(productID && !listed)
  const {value, refetchSilently} = useRead(
    async () => (isAsked && productID ? Database.fetchStripeConnectedAccountProduct(productID) : null),
    [isAsked, productID],
  )
  return {product: listed ?? value ?? null, refetchSilently}
}
