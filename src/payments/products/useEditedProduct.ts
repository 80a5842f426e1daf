import type {SubmittedProduct} from '#/blocks/product/editedProduct'
import {type EditableProduct, editableFieldsOf, priceText} from '#/blocks/product/products'
import {RefusedError} from '#/core/outcomes'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {useSharedTexts} from '#/ui/useSharedTexts'
import {changedProductFields, mergeQuestions} from './productRequest'

const textsOf = (product: EditableProduct) => ({description: product.description, price: priceText(product)})

/**
 * Stores changes of a product that others may edit at the same time. `opened` is the product when its editor was
 * opened. `newer` contains the texts that others have changed since then, and `forget` discards them.
 */
export function useEditedProduct(opened?: EditableProduct) {
  const {newer, store, forget} = useSharedTexts({price: 'Price', description: 'Description'})

  /** `lastLoaded` may be newer than `opened`: when a change is refused, the product is loaded again. */
  const storeProduct = async (edited: SubmittedProduct, lastLoaded: EditableProduct) => {
    const {productID} = lastLoaded
    // The admin may open another app between the steps.
    const appID = School.getDatabaseAppID()
    const fetchCurrent = () => Database.fetchStripeConnectedAccountProduct(productID, appID)
    const before = opened ?? lastLoaded
    const request = changedProductFields(edited, lastLoaded)
    const {description, price, customerSetsPrice} = request
    let priceID: string | undefined
    const withMergedQuestions = async () => {
      if (!request.customQuestions) return request
      const {customQuestions} = editableFieldsOf(await fetchCurrent())
      const questions = mergeQuestions(before.customQuestions, request.customQuestions, customQuestions)
      return {...request, customQuestions: questions}
    }
    return store({
      entered: {
        ...(description !== undefined && {description}),
        ...(customerSetsPrice !== undefined && {price: priceText({...request, price})}),
      },
      previous: textsOf(before),
      read: async () => {
        const current = await fetchCurrent()
        if (current.active === false) throw new RefusedError('This product was deleted meanwhile.')
        priceID = current.default_price?.id
        return textsOf(editableFieldsOf(current))
      },
      write: async stored => {
        const seen = {
          description: stored.description,
          priceID: customerSetsPrice === undefined ? undefined : priceID,
        }
        return Database.stripeConnectedAccountEditProduct(productID, await withMergedQuestions(), seen, appID)
      },
    })
  }
  return {newer, store: storeProduct, forget}
}
