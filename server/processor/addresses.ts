import {secondsNow} from '../seconds.ts'
import {isSignature, secretAt, signatureOf} from '../tokens.ts'
import {type Books, recordIn, type Seller, sellerAt} from './store.ts'

export const pagesPath = '/processor/'

const keyOf = (records: Books['records']) => secretAt(records, '/processorKey')

/** What a page shows, and of whom: the customer's portal, the app's onboarding. */
export type Place = {
  page: 'onboarding' | 'portal' | 'checkout' | 'invoice' | 'receipt'
  id: string
  /** Who has opened it, as the API names them. They are asked about again each time. */
  visitor?: string | undefined
}

/** Whoever has the address of a page may see it, `until` a time or for good: a browser's tab sends no token. */
export function addressOf({records, origin, accountID}: Seller, {page, id, visitor}: Place, until = 0) {
  const place = [page, accountID, id, until, ...(visitor ? [visitor] : [])].join('/')
  return `${origin}${pagesPath}${place}/${signatureOf(place, keyOf(records))}`
}

/** Where the receipt of a charge that went through is seen. */
export const receiptOf = (seller: Seller, chargeID: string) => addressOf(seller, {page: 'receipt', id: chargeID})

/** The place behind an address that `addressOf` made and that still holds. */
export function placeAt(books: Books, path: string) {
  const {records, api} = books
  const [place = '', signature = ''] = /^([\w/-]+)\/([\w-]+)$/.exec(path.slice(pagesPath.length))?.slice(1) ?? []
  if (!isSignature(signature, place, keyOf(records))) return null
  const [page, accountID = '', id = '', until, visitor] = place.split('/')
  if (Number(until) !== 0 && Number(until) <= secondsNow(books)) return null
  const seller = sellerAt(books, accountID)
  if (!seller) return null
  const {appID, customers} = seller.account
  if (visitor && !api.maySee(appID, visitor, recordIn(customers, id)?.userID)) return null
  return {page: page as Place['page'], seller, id}
}
