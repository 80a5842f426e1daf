import {isDeepStrictEqual} from 'node:util'
import type {Account, Invoice, NewProduct, Processor, Product, Subscription} from '../api/payments/processor.ts'
import {secondsNow} from '../seconds.ts'
import {newSecret} from '../tokens.ts'
import {checkOut} from './buying.ts'
import {isValid} from './coupons.ts'
import {newCustomer} from './customers.ts'
import {cancelInvoice, createInvoice, markPaid, payInvoice} from './invoices.ts'
import {pageURL} from './pageURLs.ts'
import {chargeReply, customerReply, invoiceReply, purchaseReply, subscriptionReply} from './replies.ts'
import {
  type AccountContext,
  accountContext,
  accountPath,
  type Collections,
  customerIn,
  newID,
  type ProcessorContext,
  recordIn,
  saveRecord,
  updateAccount,
} from './store.ts'
import {endAtPeriodEnd, nextInvoice, subscribe} from './subscriptions.ts'

/** A fake payment processor for practice. It behaves like a real one, but no money moves. */
export const fakeProcessor = (books: ProcessorContext): Processor => ({
  open({appID, name, email}) {
    const id = newID(books, 'acct')
    const account = {appID, charges_enabled: false, payouts_enabled: false, email, business_profile: {name}}
    books.records.update({[accountPath(id)]: account})
    return id
  },
  account: id => (accountContext(books, id) ? accountOf(books, id) : null),
})

/** Each call reads the account again, since the one before may have changed it. */
function accountOf(books: ProcessorContext, accountID: string): Account {
  const seller = () => accountContext(books, accountID) as AccountContext
  const {appID, charges_enabled, payouts_enabled, email, business_profile} = seller().account
  const anHour = () => secondsNow(books) + 3600

  /**
   * Read access to the records of one kind. `show` converts a record for the API, `of` filters by the values of fields.
   */
  const collection = <Name extends keyof Collections, Shown>(
    name: Name,
    show: (seller: AccountContext, record: Collections[Name]) => Shown,
  ) => {
    const read = (now: AccountContext) => now.account[name] as Record<string, Collections[Name]> | undefined
    return {
      list(of: Partial<Collections[Name]> = {}) {
        const now = seller()
        const wanted = Object.entries(of).filter(([, value]) => value !== undefined)
        const isWanted = (record: object) => wanted.every(([field, value]) => Reflect.get(record, field) === value)
        return Object.values(read(now) ?? {}).flatMap(record => (isWanted(record) ? [show(now, record)] : []))
      },
      find(id: string) {
        const now = seller()
        const record = recordIn(read(now), id)
        return record && show(now, record)
      },
    }
  }

  const customers = collection('customers', (_, customer) => customerReply(customer))
  const invoices = collection('invoices', invoiceReply)
  const subscriptions = collection('subscriptions', subscriptionReply)
  const sessions = collection('sessions', purchaseReply)

  return {
    ...{id: accountID, appID, charges_enabled, payouts_enabled, email, business_profile},
    onboardingPage: visitor => pageURL(seller(), {page: 'onboarding', id: appID, visitor}, anHour()),
    sessionSecret: newSecret,

    customers: {
      ...customers,
      create: details => customerReply(newCustomer(seller(), details)),
      update(id, details) {
        const customer = {...customerIn(seller(), id), ...details}
        saveRecord(seller(), 'customers', customer)
        return customerReply(customer)
      },
      portalPage: (id, {isAdding, visitor}) =>
        pageURL(seller(), {page: 'portal', id, visitor}, anHour()) + (isAdding ? '?add' : ''),
    },

    invoices: {
      ...invoices,
      create: (details, key) => invoices.find(createInvoice(seller(), details, key).id) as Invoice,
      pay(id, key) {
        payInvoice(seller(), id, key)
        return invoices.find(id) as Invoice
      },
      cancel: id => cancelInvoice(seller(), id),
      markPaid: id => markPaid(seller(), id),
    },

    subscriptions: {
      ...subscriptions,
      create: (details, key) => subscriptions.find(subscribe(seller(), details, key).id) as Subscription,
      update(id, {metadata = {}, ...changes}) {
        const notes = Object.entries(metadata).map(([note, text]) => [`metadata/${note}`, text])
        const all = [...Object.entries(changes), ...notes]
        updateAccount(
          seller(),
          Object.fromEntries(all.map(([field, value]) => [`subscriptions/${id}/${field}`, value])),
        )
      },
      cancel: id => endAtPeriodEnd(seller(), id),
      nextInvoice: id => nextInvoice(seller().account, id),
    },

    charges: collection('charges', chargeReply),

    products: {
      ...collection('products', (_, product) => product),
      create: details => saveRecord(seller(), 'products', productFrom(books, details)),
      update: (id, details) =>
        saveRecord(seller(), 'products', productFrom(books, details, recordIn(seller().account.products, id))),
    },

    coupons: {
      ...collection('coupons', (_, coupon) => ({...coupon, valid: isValid(coupon, secondsNow(books))})),
      create: details =>
        saveRecord(seller(), 'coupons', {...details, id: newID(books, 'coupon'), created: secondsNow(books)}),
      remove: id => updateAccount(seller(), {[`coupons/${id}`]: null}),
    },

    purchases: {...sessions, begin: wish => checkOut(seller(), wish)},
  }
}

/** A changed price becomes a new record, so that existing orders keep the old one. */
function productFrom(books: ProcessorContext, {default_price: price, ...details}: NewProduct, old?: Product): Product {
  const before = old?.default_price
  const isSame = before && isDeepStrictEqual({...price, id: before.id}, before)
  return {
    ...details,
    ...(old ? {id: old.id, created: old.created} : {id: newID(books, 'prod'), created: secondsNow(books)}),
    default_price: isSame ? before : {...price, id: newID(books, 'price')},
  }
}
