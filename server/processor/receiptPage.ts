import {html} from '../html.ts'
import {HTTPError} from '../http.ts'
import {formatCents} from '../money.ts'
import {withAmountsForMethod} from './amountDue.ts'
import {pageLayout, row} from './layout.ts'
import {dayOf, nameOfMethod} from './texts.ts'
import type {Page} from './visit.ts'

export const receiptPage: Page = {
  render({seller: {account}, id}) {
    const charge = account.charges?.[id]
    if (!charge) throw new HTTPError(404, 'This receipt is gone.')
    const {amount, created, status, failure_message, billing_details: payer, payment_method_details: method} = charge
    const storedInvoice = account.invoices?.[charge.invoice ?? '']
    // The amounts of an unpaid invoice depend on the payment method: there may be a discount for bank accounts.
    const invoice = storedInvoice && withAmountsForMethod(storedInvoice, method)
    const lines = invoice ? invoice.lines.data : [{description: charge.description ?? 'Payment', amount}]
    return pageLayout(
      status === 'succeeded' ? 'Receipt' : 'This payment failed',
      account.business_profile?.name,
      html`<section>
  <p class="price">${formatCents(amount)}</p>
  ${row(status === 'succeeded' ? 'Paid on' : 'Tried on', dayOf(created))}
  ${row('By', html`${payer.name}<br><small>${payer.email}</small>`)}
  ${row('With', nameOfMethod(method))}
  ${row('Why', failure_message)}
</section>
<section>${lines.map(line => row(line.description, formatCents(line.amount)))}
  ${invoice && invoice.total !== invoice.subtotal && row('Discount', formatCents(invoice.total - invoice.subtotal))}
  <div class="sums">${row('Total', formatCents(amount))}</div>
</section>`,
    )
  },
}
