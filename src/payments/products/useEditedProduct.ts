import type {ProductResult} from '#/blocks/product/editedProduct'
import {type EditableProduct, editableFieldsOf, priceText} from '#/blocks/product/products'
import {RefusedError} from '#/core/outcomes'
import {Database} from '#/services/Database'
import {useSharedTexts} from '#/ui/useSharedTexts'
import {changedProduct, mergeQuestions} from './productRequest'

const textsOf = (product: EditableProduct) => ({description: product.description, price: priceText(product)})

/**
 * Stores changes of a product that others may edit at the same time. `opened` is the product when its editor was
 * opened.
 */
export function useEditedProduct(opened?: EditableProduct) {
  const {newer, store, forget} = useSharedTexts({price: 'Price', description: 'Description'})

  const storeProduct = async (typed: ProductResult, product: EditableProduct) => {
    const {productID} = product
    const shown = opened ?? product
    const request = changedProduct(typed, product)
    const {description, price, customerSetsPrice} = request
    let priceID: string | undefined
    const withQuestionsOfOthers = async () => {
      if (!request.customQuestions) return request
      const {customQuestions} = editableFieldsOf(await Database.fetchStripeConnectedAccountProduct(productID))
      const questions = mergeQuestions(shown.customQuestions, request.customQuestions, customQuestions)
      return {...request, customQuestions: questions}
    }
    return store({
      typed: {
        ...(description !== undefined && {description}),
        ...(customerSetsPrice !== undefined && {price: priceText({...request, price})}),
      },
      seen: textsOf(shown),
      read: async () => {
        const now = await Database.fetchStripeConnectedAccountProduct(productID)
        if (now.active === false) throw new RefusedError('This product was deleted meanwhile.')
        priceID = now.default_price?.id
        return textsOf(editableFieldsOf(now))
      },
      write: async stored =>
        Database.stripeConnectedAccountEditProduct(productID, await withQuestionsOfOthers(), {
          description: stored.description,
          priceID: customerSetsPrice === undefined ? undefined : priceID,
        }),
    })
  }
  return {newer, store: storeProduct, forget}
}
