import {html} from '../html.ts'
import {HTTPError} from '../http.ts'
import {formatCents} from '../money.ts'
import {RefusedError} from '../records.ts'
import {choices, errorMessage, field, pageLayout, row} from './layout.ts'
import {pageURL, receiptURL} from './pageURLs.ts'
import {testCards} from './portalPage.ts'
import {completePurchase} from './purchases.ts'
import {type StoredOrder, type StoredSession, updateAccount} from './store.ts'
import {intervalText} from './texts.ts'
import {maybeTextIn, type Page, textIn, type Visit} from './visit.ts'

const maxQuantity = 99

function sessionOf({seller: {account}, id}: Visit) {
  const session = account.sessions?.[id]
  if (!session) throw new HTTPError(404, 'This purchase is gone.')
  return session
}

/** The page on which buyers pay for a purchase. */
export const checkoutPage: Page = {
  render(visit, values, error) {
    const session = sessionOf(visit)
    const {order} = session
    if (!order) return paymentForm(visit, session, values, error)
    if (order.isUnseen) updateAccount(visit.seller, {[`sessions/${session.id}/order/isUnseen`]: null})
    return confirmation(visit, session, order)
  },
  submit(visit, form) {
    const session = sessionOf(visit)
    // The form was submitted twice, and the purchase is already complete. An empty query leads back to this page, which
    // then shows the confirmation.
    if (session.order) return ''
    const {product} = session
    const name = textIn(form, 'name')
    const email = textIn(form, 'email')
    if (!/^[^\s@]+@[^\s@]+$/.test(email)) throw new RefusedError('Please check your e-mail address.')
    const card = testCards.find(({value}) => value === form.get('card'))?.value
    if (!card) throw new RefusedError('Please choose a card.')
    const address = (part: string) => textIn(form, part)
    completePurchase(visit.seller, session, {
      quantity: product.metadata?.adjustableQuantity === 'true' ? quantityIn(form) : 1,
      price: priceIn(form, session),
      customer_details: {name, email},
      ...(product.shippable && {
        shipping_details: {
          name,
          address: {
            line1: address('line1'),
            line2: maybeTextIn(form, 'line2'),
            city: address('city'),
            state: address('state'),
            postal_code: address('postal_code'),
          },
        },
      }),
      card,
      day: dayIn(form),
    })
    return ''
  },
}

/**
 * The current day of the month in the buyer's time zone. A subscription renews on this day. The script of all pages, in
 * `server/page.ts`, fills it in. Undefined if the browser runs no scripts.
 */
function dayIn(form: URLSearchParams) {
  const day = Number(form.get('day'))
  return Number.isInteger(day) && day >= 1 && day <= 31 ? day : undefined
}

function quantityIn(form: URLSearchParams) {
  const quantity = Number(form.get('quantity'))
  if (!Number.isInteger(quantity) || quantity < 1 || quantity > maxQuantity)
    throw new RefusedError('Please say how many.')
  return quantity
}

/** The price of one item, in cents. It is read from the form only if the buyer chooses the amount. */
function priceIn(form: URLSearchParams, {product}: StoredSession) {
  const {custom_unit_amount: customAmount, unit_amount = 0} = product.default_price
  if (!customAmount) return unit_amount
  const amount = Math.round(Number(textIn(form, 'amount')) * 100)
  if (!(amount >= customAmount.minimum && amount < 100_000_000))
    throw new RefusedError(`Please pay ${formatCents(customAmount.minimum)} or more.`)
  return amount
}

function paymentForm({seller: {account}}: Visit, session: StoredSession, values?: URLSearchParams, error?: string) {
  const {product, customer: id = '', metadata} = session
  const {unit_amount = 0, custom_unit_amount: customAmount} = product.default_price
  const intervalLabel = intervalText(product.default_price)
  const customer = account.customers?.[id]
  const value = (key: string, defaultValue?: string) => values?.get(key) ?? defaultValue
  const input = (label: string, name: string, more = {}) => field(label, {name, value: value(name), ...more})
  const counts = Array.from({length: maxQuantity}, (_, n) => n + 1)
  const canChooseQuantity = product.metadata?.adjustableQuantity === 'true'

  return pageLayout(
    product.name,
    account.business_profile?.name,
    html`${errorMessage(error)}
<form method="post">
${intervalLabel && html`<input type="hidden" name="day">`}
<section>
  ${!customAmount && html`<p class="price">${formatCents(unit_amount)}${intervalLabel && html`<small>${intervalLabel}</small>`}</p>`}
  ${product.description && html`<p class="quiet">${product.description}</p>`}
  ${answersOf(metadata.questionResponses).map(([question, answer]) => row(question, answer))}
  ${customAmount && input(canChooseQuantity ? 'Your amount for each, in dollars' : 'Your amount in dollars', 'amount', {type: 'number', inputmode: 'decimal', min: customAmount.minimum / 100, step: '0.01'})}
  ${
    canChooseQuantity &&
    html`<label>Quantity<select name="quantity">${counts.map(
      count =>
        html`<option value="${count}"${String(count) === value('quantity') && html` selected`}>${count}${!customAmount && count > 1 && `, together ${formatCents(count * unit_amount)}`}</option>`,
    )}</select></label>`
  }
</section>
<section><h2>About you</h2>
  ${input('Name', 'name', {autocomplete: 'name', value: value('name', customer?.name)})}
  ${input('E-mail', 'email', {type: 'email', autocomplete: 'email', value: value('email', customer?.email)})}
</section>
${
  product.shippable &&
  html`<section><h2>Where to send it</h2>
  ${input('Address', 'line1', {autocomplete: 'address-line1'})}
  ${input('Apartment or floor (optional)', 'line2', {autocomplete: 'address-line2', required: false})}
  ${input('City', 'city', {autocomplete: 'address-level2'})}
  <div class="pair">
    ${input('State', 'state', {autocomplete: 'address-level1'})}
    ${input('ZIP code', 'postal_code', {autocomplete: 'postal-code'})}
  </div>
</section>`
}
<section>${choices('Pay with', 'card', testCards, value('card'))}
  <button>${customAmount || canChooseQuantity ? 'Pay' : `Pay ${formatCents(unit_amount)}`}</button>
  ${intervalLabel && html`<p class="quiet">This card pays ${canChooseQuantity ? 'the same' : formatCents(unit_amount)}${intervalLabel} until you cancel.</p>`}
</section>
</form>`,
  )
}

function confirmation({seller}: Visit, {product, customer}: StoredSession, order: StoredOrder) {
  const receipt = order.charge && receiptURL(seller, order.charge)
  // On the customer portal, buyers cancel a subscription or change its card. Members open it from the app. This link is
  // for all other buyers, who have no other way to it.
  const portalURL = order.subscription && !customer && pageURL(seller, {page: 'portal', id: order.customer})
  return pageLayout(
    'Thank you',
    seller.account.business_profile?.name,
    html`<p role="status">You have paid for ${product.name}.</p>
<section>
  ${row(product.name, order.quantity > 1 ? `${order.quantity} pieces` : null)}
  ${row('Paid', `${formatCents(order.amount)}${intervalText(product.default_price)}`)}
  ${row('For', order.customer_details.name)}
  ${receipt && html`<p><a href="${receipt}" target="_blank" rel="noreferrer">Receipt</a></p>`}
</section>
${portalURL && html`<p><a href="${portalURL}" target="_blank" rel="noreferrer">Cancel it or change your card</a> whenever you like. Please keep this link.</p>`}
<p>You can close this page now.</p>`,
  )
}

/** Pairs of a question and the buyer's answer. */
const answersOf = (json: string) => Object.entries(JSON.parse(json) as Record<string, string>)
