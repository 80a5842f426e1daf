import type {GivenProduct, ProductResult} from '#/blocks/product/editedProduct'
import type {ProductRequest} from '#/core/paymentRequests'
import {numberIn} from '#/money/amounts'

const centsOf = (dollars: string) => (numberIn(dollars) ?? 0) * 100

/** What is sent of a product: what its owner has emptied too, or the processor would keep it. */
export function productRequest(typed: ProductResult, old?: GivenProduct): ProductRequest {
  const {name, price, description, shippable, adjustableQuantity, customerSetsPrice} = typed
  const questions = typed.customQuestions ?? []
  return {
    name: name || (old ? undefined : 'New Product'),
    description: description || !old || old.description ? description : undefined,
    shippable,
    price: price ? centsOf(price) : old ? undefined : 100,
    adjustableQuantity,
    customerSetsPrice,
    subscriptionInterval: typed.subscriptionInterval ?? (old?.subscriptionInterval ? null : undefined),
    customQuestions: questions.length > 0 || old?.customQuestions?.length ? questions : undefined,
  }
}
