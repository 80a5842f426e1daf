import {secondsNow} from '../seconds.ts'
import {ensureSecret, isSignature, signatureOf} from '../tokens.ts'
import {type AccountContext, accountContext, type ProcessorContext, recordIn} from './store.ts'

export const processorPagesPath = '/processor/'

const keyOf = (records: ProcessorContext['records']) => ensureSecret(records, '/processorKey')

/**
 * Identifies a page by its kind and the id of the record that it shows. The onboarding page has the id of the app. On
 * the page "portal", customers manage their payment methods and subscriptions.
 */
export type PageID = {
  page: 'onboarding' | 'portal' | 'checkout' | 'invoice' | 'receipt'
  id: string
  /**
   * Identifies the user for whom the API opened the page, together with their current credentials. At each request for
   * the page, the processor asks the API whether this user may still see it.
   */
  userSession?: string | undefined
}

/**
 * The signed URL of a page. Browser tabs send no sign-in token, so everybody who has the URL can open the page. `until`
 * is the time at which the URL expires. With 0, it never does.
 */
export function pageURL({records, origin, accountID}: AccountContext, {page, id, userSession}: PageID, until = 0) {
  const path = [page, accountID, id, until, ...(userSession ? [userSession] : [])].join('/')
  return `${origin}${processorPagesPath}${path}/${signatureOf(path, keyOf(records))}`
}

/** The URL of the receipt for a successful charge. */
export const receiptURL = (seller: AccountContext, chargeID: string) => pageURL(seller, {page: 'receipt', id: chargeID})

/** The page that a URL leads to. Null if the signature is invalid, the URL has expired or the user has lost access. */
export function pageAt(context: ProcessorContext, path: string) {
  const {records, api} = context
  const [signedPath = '', signature = ''] =
    /^([\w/-]+)\/([\w-]+)$/.exec(path.slice(processorPagesPath.length))?.slice(1) ?? []
  if (!isSignature(signature, signedPath, keyOf(records))) return null
  const [page, accountID = '', id = '', until, userSession] = signedPath.split('/')
  if (Number(until) !== 0 && Number(until) <= secondsNow(context)) return null
  const seller = accountContext(context, accountID)
  if (!seller) return null
  const {appID, customers} = seller.account
  // An onboarding page belongs to no customer, so only payments admins may see it.
  if (userSession && !api.canOpenPage(appID, userSession, recordIn(customers, id)?.userID)) return null
  return {page: page as PageID['page'], seller, id}
}
