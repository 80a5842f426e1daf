import {type Records, Refusal} from '../api/contract.ts'
import {together} from '../api/inbox.ts'
import {memberOf, nameOf} from '../api/rights.ts'
import {collected, settling} from './invoices.ts'
import {
  accountPath,
  type Books,
  type Customer,
  customerOf,
  keeping,
  type Method,
  newID,
  type Shop,
  secondsNow,
  shopAt,
} from './store.ts'

/** The customer that a member is, with their name of today; made when there is none yet. */
export function joinedCustomer(books: Books, shop: Shop, uid: string): Customer {
  const {records} = books
  const {appID, accountID} = shop
  const member = memberOf(records, appID, uid)
  if (!member?.email) throw new Refusal('Only members of this app can be billed.')
  const {email, phoneNumber: phone} = member
  const known = customerOf(records, shop, uid)
  const customer: Customer = {
    ...(known ?? {id: newID(records, 'cus'), created: secondsNow(books)}),
    userID: uid,
    name: nameOf(member),
    email,
    ...(phone && {phone}),
  }
  const place = `/apps/${appID}/users/${uid}/commerce/stripeCustomerID`
  const isSame = known && records.get(place) === known.id && JSON.stringify(customer) === JSON.stringify(known)
  if (!isSame) records.update({...keeping(accountID, 'customers', customer), [place]: customer.id})
  return customer
}

/** A buyer who is no member. Always a new one: an address that somebody typed proves nothing. */
export function newCustomer(books: Books, accountID: string, {name, email}: Pick<Customer, 'name' | 'email'>) {
  const customer = {id: newID(books.records, 'cus'), created: secondsNow(books), name, email}
  books.records.update(keeping(accountID, 'customers', customer))
  return customer
}

const year = new Date().getUTCFullYear() + 3
const card = (brand: string, last4: string) => ({
  type: 'card',
  card: {brand, funding: 'credit', last4, exp_month: 8, exp_year: year},
})

/** What people can choose from to practise. */
const practice = {
  card: card('visa', '5012'),
  refusedCard: {...card('mastercard', '0341'), refusal: 'Your card has insufficient funds.'},
  bank: {
    type: 'us_bank_account',
    us_bank_account: {bank_name: 'Practice Bank', account_type: 'checking', last4: '6789', routing_number: '000123456'},
  },
}

export type MethodKind = keyof typeof practice

/** A way to pay that is nobody's yet. */
export const newMethod = (records: Records, kind: MethodKind): Method => ({id: newID(records, 'pm'), ...practice[kind]})

export function addMethod({records}: Books, accountID: string, customerID: string, kind: MethodKind) {
  const method = newMethod(records, kind)
  records.update({[`${accountPath(accountID)}/customers/${customerID}/methods/${method.id}`]: method})
  return method
}

/** Makes it the default for everything, and charges at once what was refused before. */
export function chooseMethod(books: Books, accountID: string, customerID: string, methodID: string) {
  const shop = shopAt(books.records, accountID)
  const customer = shop?.account.customers?.[customerID]
  const method = customer?.methods?.[methodID]
  if (!shop || !method) throw new Refusal('This way to pay is gone.')
  const {invoices = {}, subscriptions = {}} = shop.account
  const owed = Object.values(invoices).filter(
    ({customer: payer, status, collection_method}) =>
      payer === customerID && status === 'open' && collection_method === 'charge_automatically',
  )
  // Whoever only tries again with the same one means what is owed.
  const isNew = customer.defaultMethod !== methodID
  const withOwnWay = Object.values(subscriptions).filter(
    ({id, customer: payer, method}) =>
      payer === customerID && method && (isNew || owed.some(({subscription}) => subscription === id)),
  )
  const path = accountPath(accountID)
  books.records.update(
    together([
      {[`${path}/customers/${customerID}/defaultMethod`]: methodID},
      Object.fromEntries(withOwnWay.map(({id}) => [`${path}/subscriptions/${id}/method`, null])),
      settling(
        shop,
        owed.map(invoice => collected(books, customer, invoice, method)),
      ),
    ]),
  )
}
