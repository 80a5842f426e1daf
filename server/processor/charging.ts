import {secondsNow} from '../seconds.ts'
import {type Books, type Method, newID, type StoredCharge, type StoredCustomer} from './store.ts'

type Payment = Pick<StoredCharge, 'amount' | 'description' | 'metadata' | 'invoice' | 'key'> & {method: Method}

/** The charge that comes of using a way to pay, gone through or refused. Nothing is stored yet. */
export function newCharge(books: Books, customer: StoredCustomer, {method, ...payment}: Payment): StoredCharge {
  const {type, card, us_bank_account, refusal} = method
  return {
    id: newID(books, 'ch'),
    created: secondsNow(books),
    ...payment,
    ...(refusal ? {status: 'failed', failure_code: 'card_declined', failure_message: refusal} : {status: 'succeeded'}),
    customer: customer.id,
    billing_details: {name: customer.name, email: customer.email},
    payment_method_details: {type, card, us_bank_account},
  }
}
