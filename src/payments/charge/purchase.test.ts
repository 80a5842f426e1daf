import type {Charge, CheckoutSession, PaymentMethod} from '#/core/paymentRecords'
import {answersIn, paidWith, purchaseName} from './purchase'

const hoodieSession: CheckoutSession = {line_items: {data: [{price: {id: 'price_1', product: {name: 'Hoodie'}}}]}}

test.each<[string, Partial<Charge>, CheckoutSession]>([
  ['Hoodie', {metadata: {productName: 'Shirt'}, description: 'Shop'}, hoodieSession],
  ['Shirt', {metadata: {productName: 'Shirt'}, description: 'Shop'}, {line_items: {data: []}}],
  ['Shop', {description: 'Shop'}, {}],
  ['One-time Purchase', {description: null}, {}],
])('a purchase is called "%s" if its charge has %j, and its checkout session %j', (name, fields, session) => {
  expect(purchaseName({id: 'ch_1', amount: 1, created: 1, ...fields}, session)).toBe(name)
})

test.each<[string, PaymentMethod]>([
  ['Amex ending in 0005', {type: 'card', card: {brand: 'amex', last4: '0005'}}],
  ['Bank account ending in 6789', {type: 'us_bank_account', us_bank_account: {last4: '6789'}}],
  ['Other', {type: 'link'}],
])('a payment method is shown as "%s"', (text, method) => {
  expect(paidWith(method)).toBe(text)
})

test('the buyer’s answers keep their order, and unreadable answers are left out', () => {
  jest.spyOn(console, 'log').mockImplementation()
  expect(answersIn('{"Size":"M","Name on it":"Ivy"}')).toEqual([
    ['Size', 'M'],
    ['Name on it', 'Ivy'],
  ])
  expect(['{"Size":', '"M"', '["M"]', 'null'].flatMap(answersIn)).toEqual([])
})
