import type {AccountToBill} from '#/core/billing'
import {wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import type {PaymentMethod} from '#/core/paymentRecords'

/** A child as the invoice composer needs it. The child's payer gets the invoice. */
export const childToBill = (child: Child, payerID: string, method?: PaymentMethod | null): AccountToBill => ({
  type: 'child',
  userID: payerID,
  child,
  name: wfFullName(child),
  defaultPaymentMethod: method,
})
