import {createContext, type ReactNode, useCallback, useMemo, useState} from 'react'
import type {Answers} from '#/core/blocks'
import type {Product} from '#/core/paymentRecords'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {useRead} from '#/ui/reading'
import {fetchProducts} from './products'

/** A buyer's answers to a product's questions; undefined until the questions are shown. */
type Orders = Record<string, Answers | undefined>

type Selling = {
  /** All products of the app, to select from in an editor. Empty elsewhere. */
  products: Product[]
  /** Keyed by product id. Stored here, since a long list unmounts cards that are far out of view. */
  orders: Orders
  order: (productID: string, answers: Answers) => void
  /** Opens the payment page. */
  pay: (url?: string) => void
}

export const ShopContext = createContext<Selling>({products: [], orders: {}, order: () => {}, pay: () => {}})

type Props = {
  /** Loads all products, since the editor offers them for selection. */
  isEdited?: boolean
  children: ReactNode
}

const none: Product[] = []

/** Wraps a screen whose blocks may sell products, and shows the payment page in a sheet. */
export function Shop({isEdited = false, children}: Props) {
  const {value: products = none} = useRead(async () => (isEdited ? fetchProducts() : none), [isEdited])
  const [orders, setOrders] = useState<Orders>({})
  const [url, setURL] = useState<string>()
  // On a slow connection, two payment pages may be requested. The first one stays open, with what was typed there.
  const pay = useCallback((next?: string) => setURL(open => open ?? next), [])
  const order = useCallback(
    (productID: string, answers: Answers) => setOrders(now => ({...now, [productID]: {...now[productID], ...answers}})),
    [],
  )
  const selling = useMemo(() => ({products, orders, order, pay}), [products, orders, order, pay])
  return (
    <ShopContext value={selling}>
      {children}
      {url ? <BottomSheetModal url={url} onClose={() => setURL(undefined)} /> : null}
    </ShopContext>
  )
}
