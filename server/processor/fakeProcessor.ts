import {isDeepStrictEqual} from 'node:util'
import type {Invoice, NewProduct, PaymentAccount, Processor, Product, Subscription} from '../api/payments/processor.ts'
import {secondsNow} from '../seconds.ts'
import {newSecret} from '../tokens.ts'
import {isValid} from './coupons.ts'
import {createCustomer} from './customers.ts'
import {cancelInvoice, createInvoice, markPaid, payInvoice} from './invoices.ts'
import {pageURL} from './pageURLs.ts'
import {beginPurchase} from './purchases.ts'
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
import {createSubscription, endAtPeriodEnd, nextInvoice} from './subscriptions.ts'

/** A fake payment processor. It behaves like a real one, but no money moves. */
export const fakeProcessor = (context: ProcessorContext): Processor => ({
  open({appID, name, email}) {
    const id = newID(context, 'acct')
    const account = {appID, charges_enabled: false, payouts_enabled: false, email, business_profile: {name}}
    context.records.update({[accountPath(id)]: account})
    return id
  },
  account: id => (accountContext(context, id) ? accountOf(context, id) : null),
})

/**
 * An app's account, as the API uses it. Each function reads the stored account again, since an earlier call may have
 * changed it.
 */
function accountOf(context: ProcessorContext, accountID: string): PaymentAccount {
  const seller = () => accountContext(context, accountID) as AccountContext
  const {appID, charges_enabled, payouts_enabled, email, business_profile} = seller().account
  const inOneHour = () => secondsNow(context) + 3600

  /** Read access to the records of one kind. `toReply` converts a stored record for the API. */
  const collection = <Name extends keyof Collections, Reply>(
    name: Name,
    toReply: (seller: AccountContext, record: Collections[Name]) => Reply,
  ) => {
    const read = (current: AccountContext) => current.account[name] as Record<string, Collections[Name]> | undefined
    return {
      list(filter: Partial<Collections[Name]> = {}) {
        const current = seller()
        const conditions = Object.entries(filter).filter(([, value]) => value !== undefined)
        const matches = (record: object) => conditions.every(([field, value]) => Reflect.get(record, field) === value)
        return Object.values(read(current) ?? {}).flatMap(record => (matches(record) ? [toReply(current, record)] : []))
      },
      find(id: string) {
        const current = seller()
        const record = recordIn(read(current), id)
        return record && toReply(current, record)
      },
    }
  }

  const customers = collection('customers', (_, customer) => customerReply(customer))
  const invoices = collection('invoices', invoiceReply)
  const subscriptions = collection('subscriptions', subscriptionReply)
  const purchases = collection('sessions', purchaseReply)

  return {
    ...{id: accountID, appID, charges_enabled, payouts_enabled, email, business_profile},
    // `userSession` identifies the user for whom the API opens the page.
    onboardingPage: userSession => pageURL(seller(), {page: 'onboarding', id: appID, userSession}, inOneHour()),
    sessionSecret: newSecret,

    customers: {
      ...customers,
      create: details => customerReply(createCustomer(seller(), details)),
      update(id, details) {
        const customer = {...customerIn(seller(), id), ...details}
        saveRecord(seller(), 'customers', customer)
        return customerReply(customer)
      },
      // The page on which customers manage their payment methods and subscriptions. With `?add`, it begins with the
      // form for a new payment method.
      portalPage: (id, {isAddingPaymentMethod, userSession}) =>
        pageURL(seller(), {page: 'portal', id, userSession}, inOneHour()) + (isAddingPaymentMethod ? '?add' : ''),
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
      create: (details, key) => subscriptions.find(createSubscription(seller(), details, key).id) as Subscription,
      update(id, {metadata = {}, ...changes}) {
        const metadataChanges = Object.entries(metadata).map(([field, text]) => [`metadata/${field}`, text])
        const all = [...Object.entries(changes), ...metadataChanges]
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
      create: details => saveRecord(seller(), 'products', productFrom(context, details)),
      update: (id, details) =>
        saveRecord(seller(), 'products', productFrom(context, details, recordIn(seller().account.products, id))),
    },

    coupons: {
      ...collection('coupons', (_, coupon) => ({...coupon, valid: isValid(coupon, secondsNow(context))})),
      create: details =>
        saveRecord(seller(), 'coupons', {...details, id: newID(context, 'coupon'), created: secondsNow(context)}),
      remove: id => updateAccount(seller(), {[`coupons/${id}`]: null}),
    },

    purchases: {...purchases, begin: details => beginPurchase(seller(), details)},
  }
}

/**
 * The product to store. If its price has changed, it gets a new price record. Existing subscriptions keep the old one.
 */
function productFrom(
  context: ProcessorContext,
  {default_price: price, ...details}: NewProduct,
  old?: Product,
): Product {
  const oldPrice = old?.default_price
  const isSame = oldPrice && isDeepStrictEqual({...price, id: oldPrice.id}, oldPrice)
  return {
    ...details,
    ...(old ? {id: old.id, created: old.created} : {id: newID(context, 'prod'), created: secondsNow(context)}),
    default_price: isSame ? oldPrice : {...price, id: newID(context, 'price')},
  }
}
