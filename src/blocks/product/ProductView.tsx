import type {ProductBlock} from '#/core/blocks'
import {Checkout} from './Checkout'
import {ProductCard} from './ProductCard'
import {ProductSkeleton} from './ProductSkeleton'
import {cardOf} from './products'
import {useProduct} from './useProduct'

/** A product that members can buy. */
export function ProductView({item}: {item: ProductBlock}) {
  const {product, refetchSilently} = useProduct(item.productID)
  if (!product) return <ProductSkeleton />
  const card = cardOf(product)
  return (
    <ProductCard {...card}>
      {card.isArchived ? null : <Checkout product={product} onReload={() => void refetchSilently()} />}
    </ProductCard>
  )
}
