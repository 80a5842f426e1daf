import {createHmac, randomBytes, timingSafeEqual} from 'node:crypto'
import type {Records} from '../api/contract.ts'
import {holds, isStaff, read} from '../api/rights.ts'
import {accountPath} from './store.ts'

export const pagesPath = '/processor/'

/** What a page shows, and of whom: the customer's portal, the app's onboarding. */
export type Place = {
  page: 'onboarding' | 'portal' | 'checkout' | 'invoice' | 'receipt'
  accountID: string
  id: string
  /** Who may see it only while they manage the app's payments. */
  manager?: string | undefined
}

/**
 * Where a page lies, without the server's own address. Whoever has it may see the page, since a browser's tab sends no
 * token: until a time in unix seconds, or for good.
 */
export function addressOf(records: Records, {page, accountID, id, manager}: Place, until = 0) {
  const place = [page, accountID, id, until, ...(manager ? [manager] : [])].join('/')
  return `${pagesPath}${place}/${signatureOf(records, place)}`
}

/** Where the receipt of a charge that went through is seen. */
export const receiptOf = ({records, origin}: {records: Records; origin: string}, accountID: string, chargeID: string) =>
  origin + addressOf(records, {page: 'receipt', accountID, id: chargeID})

/** The place behind an address that `addressOf` made and that still holds. */
export function placeAt(records: Records, path: string, now: Date): Place | null {
  const [place = '', signature = ''] = /^([\w/-]+)\/([\w-]+)$/.exec(path.slice(pagesPath.length))?.slice(1) ?? []
  const [given, right] = [signature, signatureOf(records, place)].map(text => Buffer.from(text)) as [Buffer, Buffer]
  if (given.length !== right.length || !timingSafeEqual(given, right)) return null
  const [page, accountID = '', id = '', until, manager] = place.split('/')
  if (Number(until) !== 0 && Number(until) * 1000 <= now.getTime()) return null
  const appID = read<string>(records, `${accountPath(accountID)}/appID`) ?? ''
  if (manager && !holds(records, appID, {uid: manager, staff: isStaff(manager)}, 'Commerce')) return null
  return {page: page as Place['page'], accountID, id}
}

const keyPath = '/processorKey'

function signatureOf(records: Records, place: string) {
  if (!records.get(keyPath)) records.update({[keyPath]: randomBytes(32).toString('base64url')})
  return createHmac('sha256', read<string>(records, keyPath) ?? '')
    .update(place)
    .digest('base64url')
}
