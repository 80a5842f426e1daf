import {html} from '../html.ts'
import {HTTPError, type Reply} from '../http.ts'
import {formatCents} from '../money.ts'
import {withAmountsForCurrentMethod} from './amountDue.ts'
import {pageLayout, row} from './layout.ts'
import {pdf} from './pdf.ts'
import type {StoredInvoice} from './store.ts'
import {dayOf} from './texts.ts'
import type {Page, Visit} from './visit.ts'

function invoiceOf({seller: {account}, id}: Visit) {
  const invoice = account.invoices?.[id]
  if (!invoice) throw new HTTPError(404, 'This invoice is gone.')
  // The amounts depend on the payment method, since there can be a discount for bank accounts.
  return withAmountsForCurrentMethod(account, invoice)
}

const stateOf = ({status, due_date: due}: StoredInvoice, now: Date) => {
  if (status !== 'open') return {paid: 'Paid', void: 'Canceled'}[status]
  // For payers, an invoice is overdue from the day after its due date. The app does the same.
  return due && due * 1000 < new Date(now).setHours(0, 0, 0, 0) ? 'Overdue' : 'Open'
}

const datesOf = ({created, due_date, status_transitions: times}: StoredInvoice) =>
  Object.entries({Date: created, Due: due_date, Paid: times?.paid_at}).flatMap(
    ([label, seconds]): [string, string][] => (seconds ? [[label, dayOf(seconds)]] : []),
  )

const sumsOf = (invoice: StoredInvoice): [string, string][] => {
  const {status, subtotal, total, amount_paid, amount_due, discounts = []} = invoice
  const discountRow = [discounts.map(({coupon}) => coupon.name || 'Discount').join(', '), formatCents(total - subtotal)]
  return [
    ...(total === subtotal ? [] : [['Subtotal', formatCents(subtotal)], discountRow]),
    ['Total', formatCents(total)],
    ...(status === 'paid' ? [['Paid', formatCents(amount_paid)]] : []),
    ...(status === 'open' ? [['Amount due', formatCents(amount_due)]] : []),
  ] as [string, string][]
}

export const invoicePage: Page = {
  render(visit) {
    const {seller, path} = visit
    const invoice = invoiceOf(visit)
    const state = stateOf(invoice, seller.now())
    const badgeClass = {Paid: '', Canceled: 'over'}[state] ?? 'waiting'
    return pageLayout(
      `Invoice ${invoice.number}`,
      seller.account.business_profile?.name,
      html`<section>
  <div class="row"><span class="price">${formatCents(invoice.total)}</span><span class="badge ${badgeClass}">${state}</span></div>
  ${invoice.description && html`<p class="quiet">${invoice.description}</p>`}
  ${row('For', html`${invoice.customer_name}<br><small>${invoice.customer_email}</small>`)}
  ${datesOf(invoice).map(([label, text]) => row(label, text))}
</section>
<section>
  ${invoice.lines.data.map(({description, amount}) => row(description, formatCents(amount)))}
  <div class="sums">${sumsOf(invoice).map(([label, sum]) => row(label, sum))}</div>
</section>
<p><a href="${path}/pdf" target="_blank" rel="noreferrer">Download as PDF</a></p>`,
    )
  },
}

export function invoiceFile(visit: Visit): Reply {
  const invoice = invoiceOf(visit)
  const {number, description, customer_name, customer_email} = invoice
  const {name = '', support_address: address} = visit.seller.account.business_profile ?? {}
  return {
    headers: {'content-type': 'application/pdf', 'content-disposition': `inline; filename="invoice-${number}.pdf"`},
    body: pdf([
      {text: `Invoice ${number}`, size: 20},
      {text: [name, address && `${address.city}, ${address.state}`].filter(Boolean).join(', ')},
      {text: description},
      {},
      {text: 'For'},
      {text: customer_name},
      {text: customer_email},
      {},
      {text: 'Status', right: stateOf(invoice, visit.seller.now())},
      ...datesOf(invoice).map(([text, right]) => ({text, right})),
      {},
      ...invoice.lines.data.map(({description, amount}) => ({text: description, right: formatCents(amount)})),
      {},
      ...sumsOf(invoice).map(([text, right]) => ({text, right})),
    ]),
  }
}
