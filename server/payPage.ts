import type {Records, World} from './api/contract.ts'
import {read} from './api/rights.ts'
import {decode, HTTPError, type Reply, type Request} from './http.ts'
import {escapeHTML, framed, page} from './page.ts'
import {accountAt, type CheckoutSession, type Product} from './processor/store.ts'

export const payPath = '/local/pay/'

/** The processor's page on which a purchase is paid. No money moves here. */
export const payPage =
  ({records, now}: Pick<World, 'records' | 'now'>) =>
  ({path, method}: Request): Reply => {
    const place = `/checkoutSessions/${decode(path.slice(payPath.length))}`
    const session = /^[\w/-]+$/.test(place) ? read<CheckoutSession>(records, place) : null
    const product = session && productOf(records, session)
    if (!product) throw new HTTPError(404, 'Nothing is here.')
    if (method === 'POST') records.update({[`${place}/paidAt`]: now().toISOString()})
    return framed(method === 'POST' || session.paidAt ? thanks(product) : ask(product))
  }

const productOf = (records: Records, {accountID, productID}: CheckoutSession) =>
  accountAt(records, accountID)?.products?.[productID]

function ask({name, shippable, default_price: {unit_amount = 0, custom_unit_amount, recurring}}: Product) {
  const amount = custom_unit_amount
    ? `<input type="number" name="amount" placeholder="Amount in $" aria-label="Amount in $" min="${custom_unit_amount.minimum / 100}" required>`
    : `<p>$${(unit_amount / 100).toFixed(2)}${recurring ? ` every ${recurring.interval}` : ''}</p>`
  const address = '<input name="address" placeholder="Shipping address" aria-label="Shipping address" required>'
  return page(
    escapeHTML(name),
    `<form method="post">${amount}${shippable ? address : ''}<button>Pay</button></form><a href="/" target="_top">Back</a>`,
  )
}

const thanks = ({name}: Product) =>
  page('Thank you', `<p>${escapeHTML(name)} is paid.</p><a href="/" target="_top">Back</a>`)
