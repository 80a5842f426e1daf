import {
  editableQuestions,
  formFieldsOf,
  type InitialProduct,
  intervalCountOf,
  type ProductFields,
  type SubmittedProduct,
  storableQuestions,
} from '#/blocks/product/editedProduct'
import type {CustomQuestion} from '#/core/paymentRecords'
import type {ProductRequest} from '#/core/paymentRequests'
import {threeWayMergeLists} from '#/core/threeWayMerge'
import {parseAmount} from '#/money/amounts'

const centsOf = (dollars: string) => (parseAmount(dollars) ?? 0) * 100

/** A new product is sent with all its fields. Without a price, it costs $1. */
export function newProduct({name, price, description, ...fields}: SubmittedProduct): ProductRequest {
  const {shippable, adjustableQuantity, customerSetsPrice, subscriptionInterval, customQuestions} = fields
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

/** Converts stored questions to the current format, since older records lack some fields. */
const normalizedQuestions = (questions?: CustomQuestion[]) => storableQuestions(editableQuestions(questions)) ?? []

/** Three-way merge of a product's questions: another admin may have changed them while the editor was open. */
export function mergeQuestions(before: CustomQuestion[], mine: CustomQuestion[], theirs: CustomQuestion[]) {
  const isMine = (question: CustomQuestion) => mine.some(other => JSON.stringify(other) === JSON.stringify(question))
  // Answers are stored by the text of their question, so each text may occur only once. If both sides have changed a
  // question, this user's version is kept.
  return threeWayMergeLists(normalizedQuestions(before), mine, normalizedQuestions(theirs)).filter(
    merged => isMine(merged) || !mine.some(({question}) => question === merged.question),
  )
}

/**
 * The changed fields of a product. Cleared fields are included, except name and price. A price is always sent together
 * with its interval.
 */
export function changedProductFields(edited: SubmittedProduct, old: InitialProduct): ProductRequest {
  const before = formFieldsOf(old)
  const hasChanged = (...fields: (keyof ProductFields)[]) => fields.some(field => edited[field] !== before[field])
  const {name, price, description, shippable, adjustableQuantity, customerSetsPrice, subscriptionInterval} = edited
  const questions = edited.customQuestions ?? []
  return {
    ...(hasChanged('name') && name && {name}),
    ...(hasChanged('description') && {description}),
    ...(hasChanged('shippable') && {shippable}),
    ...(hasChanged('adjustableQuantity') && {adjustableQuantity}),
    ...(hasChanged('price', 'customerSetsPrice', 'subscriptionInterval') && {
      price: price ? centsOf(price) : undefined,
      customerSetsPrice,
      subscriptionInterval,
      subscriptionIntervalCount: intervalCountOf(edited, old),
    }),
    ...(JSON.stringify(questions) !== JSON.stringify(normalizedQuestions(old.customQuestions)) && {
      customQuestions: questions,
    }),
  }
}
