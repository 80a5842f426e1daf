import {createContext, type ReactNode, useCallback, useMemo, useState} from 'react'
import type {Answers} from '#/core/blocks'
import type {Product} from '#/core/paymentRecords'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {useRead} from '#/ui/reading'
import {fetchProducts} from './products'

/** A buyer's answers to a product's questions; undefined until the questions are shown. */
type Orders = Record<string, Answers | undefined>

type Selling = {
  /** All that the app sells, for those who choose among it. */
  products: Product[]
  /** By the product's id. Kept here, since a long list forgets the cards that are far away. */
  orders: Orders
  order: (productID: string, answers: Answers) => void
  /** Opens the page on which it is paid. */
  pay: (url?: string) => void
}

export const ShopContext = createContext<Selling>({products: [], orders: {}, order: () => {}, pay: () => {}})

type Props = {
  /** In an editor, where products are chosen from a list, so all of them are read. */
  isEdited?: boolean
  children: ReactNode
}

const none: Product[] = []

/** Stands around a screen whose blocks may sell something, and shows the page on which that is paid. */
export function Shop({isEdited = false, children}: Props) {
  const {value: products = none} = useRead(async () => (isEdited ? fetchProducts() : none), [isEdited])
  const [orders, setOrders] = useState<Orders>({})
  const [url, setURL] = useState<string>()
  // On a slow line two pages may come one after the other: the first one stays, with what is typed there.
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
