import type {PaymentMethod} from '#/core/paymentRecords'
import {html} from '../html.ts'
import {formatCents, sumOf} from '../money.ts'
import {RefusedError} from '../records.ts'
import {withAmountsForMethod} from './amountDue.ts'
import {newMethod, setMethodAndRetryPayments} from './customers.ts'
import {hasRefusedPayment} from './invoices.ts'
import {choices, errorMessage, pageLayout} from './layout.ts'
import {recordIn, type StoredCustomer, type StoredInvoice, type StoredSubscription} from './store.ts'
import {endAtPeriodEnd, linesOf} from './subscriptions.ts'
import {dayOf, intervalText, nameOfMethod} from './texts.ts'
import {type Page, textIn, type Visit} from './visit.ts'

export const testCards = [
  {value: 'card', text: 'Practice card', hint: 'It always pays.'},
  {value: 'refusedCard', text: 'Practice card without money', hint: 'It is always refused.'},
] as const
const bank = {value: 'bank', text: 'Practice bank account', hint: 'It always pays.'} as const

function customerOf({seller: {account}, id}: Visit) {
  const customer = account.customers?.[id]
  if (!customer) throw new RefusedError('This customer is gone.')
  return customer
}

/** The customer portal: a page on which payers manage their payment methods and subscriptions themselves. */
export const customerPortalPage: Page = {
  render(visit, _, error) {
    const {seller, query} = visit
    const customer = customerOf(visit)
    const addForm = html`<section><h2>${customer.methods ? 'Add another way to pay' : 'Add a way to pay'}</h2>
  <form method="post">${choices('Choose one to practise with', 'add', [...testCards, bank])}<button>Add</button></form></section>`
    const methods = customer.methods && methodsOf(customer)
    const refused = refusedInvoices(visit)
    return pageLayout(
      'Your payments',
      [seller.account.business_profile?.name, customer.email].filter(Boolean).join(' · '),
      html`${errorMessage(error)}
${query.has('ended') && html`<p role="status">Your subscription is canceled.</p>`}
${query.has('charged') && refused.length === 0 && html`<p role="status">What was refused before is paid now. Thank you!</p>`}
${refused.length > 0 && refusedSection(refused, customer)}
${query.has('add') ? [addForm, methods] : [methods, addForm]}
${subscriptionsOf(visit, customer)}`,
    )
  },
  submit(visit, form) {
    const {seller, id} = visit
    const customer = customerOf(visit)
    const resultQuery = refusedInvoices(visit).length > 0 ? '?charged' : ''
    if (form.has('end')) {
      const subscription = recordIn(seller.account.subscriptions, textIn(form, 'end'))
      if (subscription?.customer !== id) throw new RefusedError('This subscription is gone.')
      endAtPeriodEnd(seller, subscription.id)
      return '?ended'
    } else if (form.has('choose')) {
      const method = recordIn(customer.methods, textIn(form, 'choose'))
      if (!method) throw new RefusedError('This way to pay is gone.')
      setMethodAndRetryPayments(seller, id, method)
    } else {
      const kind = [...testCards, bank].find(({value}) => value === form.get('add'))?.value
      if (!kind) throw new RefusedError('Please choose a way to pay.')
      setMethodAndRetryPayments(seller, id, newMethod(seller, kind))
    }
    return resultQuery
  },
}

/**
 * Unpaid invoices whose automatic payment was refused. They are charged as soon as the payer chooses a payment method.
 */
const refusedInvoices = ({seller, id}: Visit) =>
  Object.values(seller.account.invoices ?? {}).filter(invoice => invoice.customer === id && hasRefusedPayment(invoice))

function refusedSection(invoices: StoredInvoice[], {methods, defaultMethod = ''}: StoredCustomer) {
  const method = methods?.[defaultMethod]
  return html`<section><h2>Refused payments</h2>
  ${invoices.map(invoice => {
    const {lines, description = lines.data[0]?.description, payment_intent} = invoice
    // Invoices are stored with the discount for bank accounts.
    const [byBank, byCard] = [invoice.total, withAmountsForMethod(invoice).total].map(formatCents)
    const prices = byBank !== byCard && html`<br><small>${byBank} from a bank account, ${byCard} by card</small>`
    return html`<div class="item"><span>${description}<br><small>${payment_intent?.last_payment_error?.message}</small>${prices}</span><b>${formatCents(withAmountsForMethod(invoice, method).total)}</b></div>`
  })}
  ${
    method &&
    html`<form method="post"><p><small>This charges ${nameOfMethod(method)}. Another way to pay is charged as soon as you add or choose it below.</small></p>
    <button name="choose" value="${method.id}">Try again</button></form>`
  }</section>`
}

const methodsOf = ({methods = {}, defaultMethod}: StoredCustomer) => html`<section><h2>Ways to pay</h2>
  ${Object.values(methods).map(
    method =>
      html`<div class="item"><span>${nameOfMethod(method)}${expiryOf(method)}</span>${
        method.id === defaultMethod
          ? html`<span class="badge">Default</span>`
          : html`<form method="post"><button class="plain" name="choose" value="${method.id}" aria-label="Pay with ${nameOfMethod(method)}">Make default</button></form>`
      }</div>`,
  )}</section>`

const expiryOf = ({card}: PaymentMethod) =>
  card?.exp_month && html`<br><small>Expires ${card.exp_month}/${card.exp_year}</small>`

function subscriptionsOf(visit: Visit, {id}: StoredCustomer) {
  const ongoing = Object.values(visit.seller.account.subscriptions ?? {}).filter(
    ({customer, status}) => customer === id && status !== 'canceled',
  )
  return (
    ongoing.length > 0 &&
    html`<section><h2>Subscriptions</h2>${ongoing.map(one => subscriptionItem(visit, one))}</section>`
  )
}

function subscriptionItem(visit: Visit, subscription: StoredSubscription) {
  const {products} = visit.seller.account
  const {id, items, status, discounts = [], cancel_at_period_end, cancel_at, current_period_end} = subscription
  const productNames = items.map(({productID}) => products?.[productID]?.name ?? 'Subscription').join(', ')
  const name = subscription.description ?? productNames
  const amount = sumOf(linesOf(visit.seller.account, subscription))
  // A coupon for several months may end before the next payment.
  const nextDiscounts = discounts.filter(({ends}) => !ends || ends > current_period_end)
  const hasBegun = status !== 'trialing'
  const end = cancel_at_period_end ? current_period_end : cancel_at
  const nextText = status === 'past_due' ? 'A payment is due' : `Next payment ${dayOf(current_period_end)}`
  const endText = cancel_at_period_end && !hasBegun ? 'Canceled before its first payment' : end && `Ends ${dayOf(end)}`
  return html`<div class="item"><span><b>${name}</b><br>${formatCents(amount)}${items[0] && intervalText(items[0].price)}${nextDiscounts.map(({coupon}) => `, less ${coupon.name}`)}<br><small>${endText || nextText}</small></span></div>
  ${
    !cancel_at_period_end &&
    html`<details><summary>Cancel ${name}</summary>
    <p>${hasBegun ? `It goes on until ${dayOf(current_period_end)}. After that, nothing is charged any more.` : 'It hasn’t begun yet, and nothing will be charged.'}</p>
    <form method="post"><button class="danger" name="end" value="${id}">Cancel subscription</button></form></details>`
  }`
}
