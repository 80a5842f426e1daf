import {secondsNow} from '../seconds.ts'
import {isSignature, secretAt, signatureOf} from '../tokens.ts'
import {type AccountContext, accountContext, type ProcessorContext, recordIn} from './store.ts'

export const pagesPath = '/processor/'

const keyOf = (records: ProcessorContext['records']) => secretAt(records, '/processorKey')

/** Identifies a page by its kind and the record that it shows. For the onboarding page, this is the app. */
export type PageID = {
  page: 'onboarding' | 'portal' | 'checkout' | 'invoice' | 'receipt'
  id: string
  /** Who opened the page, as the API identifies them. Their access is checked again at each request. */
  visitor?: string | undefined
}

/**
 * The signed URL of a page. Whoever has it may see the page, until the time `until` or forever, since a browser tab
 * sends no token.
 */
export function pageURL({records, origin, accountID}: AccountContext, {page, id, visitor}: PageID, until = 0) {
  const path = [page, accountID, id, until, ...(visitor ? [visitor] : [])].join('/')
  return `${origin}${pagesPath}${path}/${signatureOf(path, keyOf(records))}`
}

/** The URL of the receipt for a successful charge. */
export const receiptURL = (seller: AccountContext, chargeID: string) => pageURL(seller, {page: 'receipt', id: chargeID})

/** The page of a URL. Null if the signature is invalid, the URL has expired or the visitor has lost access. */
export function pageAt(context: ProcessorContext, path: string) {
  const {records, api} = context
  const [signedPath = '', signature = ''] = /^([\w/-]+)\/([\w-]+)$/.exec(path.slice(pagesPath.length))?.slice(1) ?? []
  if (!isSignature(signature, signedPath, keyOf(records))) return null
  const [page, accountID = '', id = '', until, visitor] = signedPath.split('/')
  if (Number(until) !== 0 && Number(until) <= secondsNow(context)) return null
  const seller = accountContext(context, accountID)
  if (!seller) return null
  const {appID, customers} = seller.account
  if (visitor && !api.canOpenPage(appID, visitor, recordIn(customers, id)?.userID)) return null
  return {page: page as PageID['page'], seller, id}
}
