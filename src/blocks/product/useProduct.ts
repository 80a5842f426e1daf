import {use} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {ShopContext} from './ShopProvider'

/**
 * The product of a block, or null until it has loaded. The editor has a list of all products, which contains it.
 * Elsewhere, only this product is fetched.
 */
export function useProduct(productID?: string | null) {
  const listedProduct = use(ShopContext).products.find(({id}) => id === productID)
  const isFetchNeeded = Boolean(productID && !listedProduct)
  const {value, refetchSilently} = useRead(
    async () => (isFetchNeeded && productID ? Database.fetchStripeConnectedAccountProduct(productID) : null),
    [isFetchNeeded, productID],
  )
  return {product: listedProduct ?? value ?? null, refetchSilently}
}
