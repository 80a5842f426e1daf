import {createContext, type ReactNode, useCallback, useMemo, useState} from 'react'
import type {Answers} from '#/core/blocks'
import type {Product} from '#/core/paymentRecords'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {useRead, type Wait} from '#/ui/reading'
import {fetchProducts} from './products'

/**
 * The buyer's answers to the seller's questions, by product id. Undefined until the buyer has opened the questions of
 * the product.
 */
type AnswersByProduct = Record<string, Answers | undefined>

type ShopContextValue = {
  /** All products of the app, for the editor. Empty while the screen isn't being edited. */
  products: Product[]
  /** The loading state of `products`. */
  productsWait: Wait
  /** Stored here, since a long list unmounts products that are far out of view. */
  answersByProduct: AnswersByProduct
  saveAnswers: (productID: string, answers: Answers) => void
  openPaymentPage: (url?: string) => void
}

export const ShopContext = createContext<ShopContextValue>({
  products: [],
  productsWait: {isLoading: false, refetch: async () => {}},
  answersByProduct: {},
  saveAnswers: () => {},
  openPaymentPage: () => {},
})

type Props = {
  /** True if the screen is open in the editor, which needs all products. */
  isEdited?: boolean
  children: ReactNode
}

const noProducts: Product[] = []

/** Wraps a screen whose blocks may sell products, and shows the payment page in a sheet. */
export function ShopProvider({isEdited = false, children}: Props) {
  const {
    value: products = noProducts,
    isLoading,
    failure,
    refetch,
  } = useRead(async () => (isEdited ? fetchProducts() : noProducts), [isEdited])
  const [answersByProduct, setAnswersByProduct] = useState<AnswersByProduct>({})
  const [url, setURL] = useState<string>()
  // On a slow connection, the buyer may tap twice and get two payment pages. The first one stays open, since the buyer
  // may already have entered something there.
  const openPaymentPage = useCallback((newURL?: string) => setURL(openURL => openURL ?? newURL), [])
  const saveAnswers = useCallback(
    (productID: string, answers: Answers) =>
      setAnswersByProduct(previous => ({...previous, [productID]: {...previous[productID], ...answers}})),
    [],
  )
  const shop = useMemo(
    () => ({
      products,
      productsWait: {isLoading, failure, refetch},
      answersByProduct,
      saveAnswers,
      openPaymentPage,
    }),
    [products, isLoading, failure, refetch, answersByProduct, saveAnswers, openPaymentPage],
  )
  return (
    <ShopContext value={shop}>
      {children}
      {url ? <BottomSheetModal url={url} onClose={() => setURL(undefined)} /> : null}
    </ShopContext>
  )
}
