import {
  editableQuestions,
  fieldsOf,
  type GivenProduct,
  type ProductFields,
  type ProductResult,
  storedQuestions,
} from '#/blocks/product/editedProduct'
import type {ProductRequest} from '#/core/paymentRequests'
import {numberIn} from '#/money/amounts'

const centsOf = (dollars: string) => (numberIn(dollars) ?? 0) * 100

/** A new product is sent whole. */
export function newProduct({name, price, description, ...typed}: ProductResult): ProductRequest {
  const {shippable, adjustableQuantity, customerSetsPrice, subscriptionInterval, customQuestions} = typed
  return {
    name: name || 'New Product',
    description,
    shippable,
    price: price ? centsOf(price) : 100,
    adjustableQuantity,
    customerSetsPrice,
    subscriptionInterval: subscriptionInterval ?? undefined,
    customQuestions: customQuestions ?? undefined,
  }
}

/** What somebody changed of a product, also what they emptied. An amount means little without how it is paid. */
export function changedProduct(typed: ProductResult, old: GivenProduct): ProductRequest {
  const before = fieldsOf(old)
  const has = (...fields: (keyof ProductFields)[]) => fields.some(field => typed[field] !== before[field])
  const {name, price, description, shippable, adjustableQuantity, customerSetsPrice, subscriptionInterval} = typed
  const questions = typed.customQuestions ?? []
  const asked = storedQuestions(editableQuestions(old.customQuestions)) ?? []
  return {
    ...(has('name') && name && {name}),
    ...(has('description') && {description}),
    ...(has('shippable') && {shippable}),
    ...(has('adjustableQuantity') && {adjustableQuantity}),
    ...(has('price', 'customerSetsPrice', 'subscriptionInterval') && {
      price: price ? centsOf(price) : undefined,
      customerSetsPrice,
      subscriptionInterval,
    }),
    ...(JSON.stringify(questions) !== JSON.stringify(asked) && {customQuestions: questions}),
  }
}
