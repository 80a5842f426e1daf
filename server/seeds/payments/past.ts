import type {Changes} from '../../api/inbox.ts'
import {Tree} from '../../database/tree.ts'
import {buy} from '../../processor/buying.ts'
import {addMethod, chooseMethod, joinedCustomer, type MethodKind} from '../../processor/customers.ts'
import {bill, collect, paid, settling} from '../../processor/invoices.ts'
import {accountPath, type StoredProduct, secondsOf, shopAt} from '../../processor/store.ts'
import {subscribe} from '../../processor/subscriptions.ts'
import {elementary} from '../editions.ts'
import {type Person, uidOf} from '../people.ts'
import {daysAgo, keyAt} from '../time.ts'
import {schoolConnections, wrenfield} from '../wrenfield/schools.ts'
import {account, accountID, appID, coupons, products} from './account.ts'

export const records = new Tree()
records.update({[`/apps/${appID}`]: elementary})
records.update({
  [`/apps/${appID}/commerce/config`]: {
    stripeConnect: {accountID},
    serviceFee: {enabled: true, percent: 0.037, thresholdDollarValue: 0},
    achDiscount: {enabled: true, percent: 0.03, thresholdDollarValue: 100},
    vantiloFees: {overallPercent: 0.01},
  },
  '/schoolConnections': schoolConnections,
  '/wrenfield': wrenfield,
  // Who is payer: nobody yet for one of the children.
  [`/apps/${appID}/wfChildren`]: {
    501: {billingUserID: uidOf('nora')},
    503: {billingUserID: uidOf('sam')},
    504: {billingUserID: uidOf('lucia')},
  },
  [accountPath(accountID)]: account,
  [`/users/${uidOf('nora')}/email`]: 'member@example.org',
})

/** What can be done at the processor so many days ago. */
export function then(days: number) {
  const time = daysAgo(days)
  const past = {
    get: (path: string) => records.get(path),
    update: (changes: Changes) => records.update(changes),
    inOneStep: <Result>(step: () => Result) => records.inOneStep(step),
    newKey: () => keyAt(time),
  }
  const world = {records: past, now: () => time}
  const shop = () => shopAt(records, accountID) as NonNullable<ReturnType<typeof shopAt>>
  const customer = (person: Person) => joinedCustomer(world, shop(), uidOf(person))
  const productAt = (id: string) => products[id] as StoredProduct
  const methodOf = (person: Person) => {
    const {methods = {}, defaultMethod = ''} = customer(person)
    return methods[defaultMethod]
  }

  return {
    world,
    pays(person: Person, kind: MethodKind) {
      const {id} = customer(person)
      chooseMethod(world, accountID, id, addMethod(world, accountID, id, kind).id)
    },
    bill(
      person: Person,
      child: string,
      description: string,
      amount: number,
      terms: {due?: number; isCash?: true} = {},
    ) {
      const {due, isCash} = terms
      return bill(world, shop(), {
        customer: customer(person),
        method: methodOf(person),
        lines: [{description, amount}],
        metadata: {wfChildID: child, ...(isCash && {toBePaidOutOfBand: 'true'})},
        ...(due
          ? {collection_method: 'send_invoice', days_until_due: due}
          : {collection_method: 'charge_automatically'}),
      }).id
    },
    subscribe(person: Person, child: string, productID: string, more: {trialDays?: number; coupon?: string} = {}) {
      const {trialDays, coupon: couponID = ''} = more
      const coupon = coupons[couponID]
      subscribe(world, shop(), {
        customer: customer(person),
        method: methodOf(person),
        items: [{price: productAt(productID).default_price, productID, quantity: 1}],
        collection_method: 'charge_automatically',
        trialDays,
        metadata: {wfChildID: child},
        ...(coupon && {discounts: [{coupon}]}),
      })
    },
    paysBill(person: Person, invoiceID = '') {
      const invoice = shop().account.invoices?.[invoiceID]
      if (invoice) collect(world, shop(), customer(person), invoice)
    },
    getsCash(invoiceID = '') {
      const invoice = shop().account.invoices?.[invoiceID]
      if (!invoice) return
      const settled = {...paid(invoice, secondsOf(time)), paid_out_of_band: true as const}
      records.update(settling(shop(), [{invoice: settled}]))
    },
    /** From now on the bank refuses what this person pays with, or takes it again. */
    refuses(person: Person, refusal: string | null) {
      const path = `${accountPath(accountID)}/customers/${customer(person).id}/methods/${methodOf(person)?.id}`
      records.update({[`${path}/refusal`]: refusal})
    },
    buys(person: Person, productID: string, answers: Record<string, string>) {
      const created = secondsOf(time)
      const metadata = {questionResponses: JSON.stringify(answers)}
      const session = {id: `cs_${keyAt(time)}`, created, userID: uidOf(person), product: productAt(productID), metadata}
      const {name, email} = customer(person)
      buy({...world, origin: ''}, shop(), session, {
        price: session.product.default_price.unit_amount ?? 0,
        quantity: 1,
        card: 'card',
        customer_details: {name, email},
        shipping_details: {
          name,
          address: {line1: '12 Mill Lane', city: 'Otter Creek', state: 'VT', postal_code: '05001'},
        },
      })
      // Only a running server knows its pages' addresses.
      records.update({[`/users/${uidOf(person)}/commerce/orders/${session.id}/receiptUrl`]: null})
    },
  }
}
