/*
 * Describes what a rowing club sells and the payment account it belongs to. The products are
 * written as a list and then indexed by their `id`, so of two with the same id only the last would
 * remain. `sold` makes a screen block that carries just such an id.
 */
import type {Product} from '../api/payments/processor.ts'
import type {StoredAccount} from '../processor/store.ts'

/**
 * The key of the club's entry in `connectedAccounts`, exported so that other seeds can refer to
 * the same account.
 */
export const rowingAccountID = 'acct_riverbend'

/**
 * Amounts are in cents: 3450 is $34.50. The four prices differ in kind: a single payment, a
 * monthly one, an amount the buyer chooses from $1.00 up, and a product that isn't active.
 * Metadata holds only strings, hence the `JSON.stringify` and the quoted `'true'`.
 */
const products: Product[] = [
  {
    id: 'prod_jersey',
    // The server replaces "stored:" and the path by the URL of that file.
    images: ['stored:apps/RiverbendRowing/uploads/jersey.png'],
    active: true,
    name: 'Club Jersey',
    description: 'River blue, quick to dry, and your name on the back if you like.',
    shippable: true,
    default_price: {id: 'price_jersey', unit_amount: 3450},
    metadata: {
      customQuestions: JSON.stringify([
        {question: 'Size', inputType: 'dropdown', isRequired: true, dropdownOptions: ['S', 'M', 'L', 'XL']},
        {question: 'Name on the back', inputType: 'text', isRequired: false, dropdownOptions: null},
      ]),
      adjustableQuantity: 'true',
    },
  },
  {
    id: 'prod_boathouse',
    images: ['stored:apps/RiverbendRowing/uploads/boathouse.png'],
    active: true,
    name: 'Boathouse Key',
    description: 'Row whenever the river lets you.',
    default_price: {id: 'price_boathouse', unit_amount: 1200, recurring: {interval: 'month', interval_count: 1}},
  },
  {
    id: 'prod_boat',
    images: ['stored:apps/RiverbendRowing/uploads/boat.png'],
    active: true,
    name: 'New Boat Fund',
    description: 'The old four leaks. $20 buys a rowlock.',
    default_price: {id: 'price_boat', custom_unit_amount: {minimum: 100}},
  },
  {id: 'prod_mug', active: false, name: 'Club Mug', default_price: {id: 'price_mug', unit_amount: 900}},
]

/** The rowing club's account at the payment processor, with its products. */
export const connectedAccounts: Record<string, StoredAccount> = {
  [rowingAccountID]: {
    appID: 'RiverbendRowing',
    charges_enabled: true,
    payouts_enabled: true,
    email: 'dan@example.org',
    business_profile: {name: 'Riverbend Rowing Club', support_address: {city: 'Riverbend', state: 'VT'}},
    products: Object.fromEntries(products.map(product => [product.id, product])),
  },
}

/** The block of a screen that sells this product. */
export const sold = (productID: string) => ({type: 'commerce_product', productID})
