import type {Product} from '../../api/payments/processor.ts'
import type {StoredAccount, StoredCoupon} from '../../processor/store.ts'
import {secondsOf} from '../../seconds.ts'
import {daysAgo} from '../time.ts'

// Products and discounts of Otter Creek Elementary.

export const appID = 'OtterCreekElementary'
export const accountID = 'acct_ottercreek'

const monthly = {interval: 'month', interval_count: 1} as const
const weekly = {interval: 'week', interval_count: 1} as const

export const products: Record<string, Product> = {
  prod_afternoons: {
    id: 'prod_afternoons',
    // The server replaces "stored:" and the path by the URL of that file.
    images: ['stored:apps/OtterCreekElementary/uploads/snack.png'],
    active: true,
    name: 'After-School Club',
    description: 'Every afternoon until five, with a snack and the creek.',
    default_price: {id: 'price_afternoons', unit_amount: 12_000, recurring: monthly},
  },
  prod_lunches: {
    id: 'prod_lunches',
    images: ['stored:apps/OtterCreekElementary/uploads/soup.png'],
    active: true,
    name: 'Hot Lunch, Every Day',
    description: 'Soup counts as hot. Ice cream does not, we have asked.',
    default_price: {id: 'price_lunches', unit_amount: 8600, recurring: monthly},
  },
  prod_violin: {
    id: 'prod_violin',
    images: ['stored:apps/OtterCreekElementary/uploads/violin.png'],
    active: true,
    name: 'Violin Lessons',
    default_price: {id: 'price_violin', unit_amount: 2800, recurring: weekly},
  },
  prod_lunch: {
    id: 'prod_lunch',
    images: ['stored:apps/OtterCreekElementary/uploads/tickets.png'],
    active: true,
    name: 'Ten Lunch Tickets',
    default_price: {id: 'price_lunch', unit_amount: 4500},
    metadata: {adjustableQuantity: 'true'},
  },
  prod_hoodie: {
    id: 'prod_hoodie',
    images: ['stored:apps/OtterCreekElementary/uploads/hoodie.png'],
    active: true,
    name: 'Otter Hoodie',
    description: 'Creek green. Warm enough for recess.',
    shippable: true,
    default_price: {id: 'price_hoodie', unit_amount: 3200},
    metadata: {
      customQuestions: JSON.stringify([
        {question: 'Size', inputType: 'dropdown', isRequired: true, dropdownOptions: ['S', 'M', 'L']},
      ]),
    },
  },
}

const coupons: Record<string, StoredCoupon> = {
  sibling: {
    id: 'sibling',
    created: secondsOf(daysAgo(88)),
    name: 'Sibling Discount',
    percent_off: 10,
    duration: 'forever',
    metadata: {description: 'For every child after the first'},
  },
  early: {
    id: 'early',
    created: secondsOf(daysAgo(60)),
    name: 'Early Bird',
    amount_off: 500,
    duration: 'once',
    max_redemptions: 40,
  },
}

export const account: StoredAccount = {
  appID,
  charges_enabled: true,
  payouts_enabled: true,
  email: 'priya@example.org',
  business_profile: {name: 'Otter Creek Elementary', support_address: {city: 'Otter Creek', state: 'VT'}},
  products,
  coupons,
}
