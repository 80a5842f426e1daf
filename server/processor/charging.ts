import {
  accountAt,
  type Books,
  type Customer,
  keeping,
  type Method,
  newID,
  type StoredCharge,
  secondsNow,
} from './store.ts'

type Payment = Pick<StoredCharge, 'amount' | 'description' | 'metadata' | 'invoice'> & {method: Method}

/** The charge that comes of using a way to pay, gone through or refused. Nothing is stored yet. */
export function newCharge(books: Books, customer: Customer, {method, ...payment}: Payment): StoredCharge {
  const {type, card, us_bank_account, refusal} = method
  return {
    id: newID(books.records, 'ch'),
    created: secondsNow(books),
    ...payment,
    ...(refusal ? {status: 'failed', failure_code: 'card_declined', failure_message: refusal} : {status: 'succeeded'}),
    customer: customer.id,
    billing_details: {name: customer.name, email: customer.email},
    payment_method_details: {type, card, us_bank_account},
  }
}

/** Charges something that isn't on a bill. The charge is kept also when it was refused. */
export function charge(
  books: Books,
  accountID: string,
  {customerID, ...payment}: Payment & {customerID: string},
): StoredCharge {
  const customer = accountAt(books.records, accountID)?.customers?.[customerID]
  if (!customer) throw new Error(`${accountID} has no customer ${customerID}`)
  const made = newCharge(books, customer, payment)
  books.records.update(keeping(accountID, 'charges', made))
  return made
}
