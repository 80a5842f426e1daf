import type {ProductBlock} from '#/core/blocks'
import {Checkout} from './Checkout'
import {ProductCard} from './ProductCard'
import {ProductPlaceholder} from './ProductPlaceholder'
import {cardOf} from './products'
import {useProduct} from './useProduct'

/** A product, for sale. */
export function ProductView({item}: {item: ProductBlock}) {
  const product = useProduct(item.productID)
  if (!product) return <ProductPlaceholder />
  return (
    <ProductCard {...cardOf(product)}>
      <Checkout product={product} />
    </ProductCard>
  )
}
