import {createHmac, randomBytes, timingSafeEqual} from 'node:crypto'
import {secondsNow} from '../seconds.ts'
import {type Books, type Seller, sellerAt} from './store.ts'

export const pagesPath = '/processor/'

/** What a page shows, and of whom: the customer's portal, the app's onboarding. */
export type Place = {
  page: 'onboarding' | 'portal' | 'checkout' | 'invoice' | 'receipt'
  id: string
  /** Who may see it only while they manage the app's payments. */
  manager?: string | undefined
}

/** Whoever has the address of a page may see it, `until` a time or for good: a browser's tab sends no token. */
export function addressOf({records, origin, accountID}: Seller, {page, id, manager}: Place, until = 0) {
  const place = [page, accountID, id, until, ...(manager ? [manager] : [])].join('/')
  return `${origin}${pagesPath}${place}/${signatureOf(records, place)}`
}

/** Where the receipt of a charge that went through is seen. */
export const receiptOf = (seller: Seller, chargeID: string) => addressOf(seller, {page: 'receipt', id: chargeID})

/** The place behind an address that `addressOf` made and that still holds. */
export function placeAt(books: Books, path: string) {
  const {records, api} = books
  const [place = '', signature = ''] = /^([\w/-]+)\/([\w-]+)$/.exec(path.slice(pagesPath.length))?.slice(1) ?? []
  const [given, right] = [signature, signatureOf(records, place)].map(text => Buffer.from(text)) as [Buffer, Buffer]
  if (given.length !== right.length || !timingSafeEqual(given, right)) return null
  const [page, accountID = '', id = '', until, manager] = place.split('/')
  if (Number(until) !== 0 && Number(until) <= secondsNow(books)) return null
  const seller = sellerAt(books, accountID)
  if (!seller || (manager && !api.mayManage(seller.account.appID, manager))) return null
  return {page: page as Place['page'], seller, id}
}

const keyPath = '/processorKey'

function signatureOf(records: Books['records'], place: string) {
  if (!records.get(keyPath)) records.update({[keyPath]: randomBytes(32).toString('base64url')})
  return createHmac('sha256', String(records.get(keyPath)))
    .update(place)
    .digest('base64url')
}
