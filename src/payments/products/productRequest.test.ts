import type {InitialProduct, SubmittedProduct} from '#/blocks/product/editedProduct'
import type {ProductRequest} from '#/core/paymentRequests'
import {changedProductFields, mergeQuestions, newProduct} from './productRequest'

const flags = {shippable: false, adjustableQuantity: true, customerSetsPrice: false}
const customQuestions = [{question: 'Size', inputType: 'text' as const, isRequired: true, dropdownOptions: null}]
const editedProduct: SubmittedProduct = {
  ...flags,
  name: 'Club',
  price: '20.50',
  description: 'Each Tuesday',
  subscriptionInterval: 'month',
  customQuestions,
  isNew: false,
  // Only for analytics.
  isEditing: true,
}
const clearedProduct = {
  ...editedProduct,
  name: '',
  price: '',
  description: '',
  subscriptionInterval: null,
  customQuestions: null,
}
const completeRequest = {
  ...flags,
  name: 'Club',
  price: 2050,
  description: 'Each Tuesday',
  subscriptionInterval: 'month' as const,
  customQuestions,
}

test.each<[string, SubmittedProduct, ProductRequest]>([
  ['new', editedProduct, completeRequest],
  ['nearly empty', clearedProduct, {...flags, name: 'New Product', price: 100, description: ''}],
])('all fields of a product that is %s are sent', (_, submitted, request) => {
  expect(newProduct(submitted)).toEqual(request)
})

const fixedPrice = {customerSetsPrice: false, subscriptionInterval: 'month' as const}

test.each<[string, Partial<SubmittedProduct>, Partial<InitialProduct>, ProductRequest]>([
  ['nothing', {}, {}, {}],
  ['the description', {description: 'Each Friday'}, {}, {description: 'Each Friday'}],
  ['the price', {price: '25'}, {}, {...fixedPrice, price: 2500}],
  ['the price, which is now 0', {price: '0.00'}, {}, {...fixedPrice, price: 0}],
  ['who sets the price', {customerSetsPrice: false}, {customerSetsPrice: true}, {...fixedPrice, price: 2050}],
  [
    'cleared fields',
    {description: '', subscriptionInterval: null, customQuestions: null},
    {},
    {description: '', price: 2050, customerSetsPrice: false, subscriptionInterval: null, customQuestions: []},
  ],
  [
    'nothing, if the stored question only lacks `dropdownOptions`',
    {},
    {customQuestions: [{question: 'Size', inputType: 'text', isRequired: true}]},
    {},
  ],
])('only changes of a product are sent: %s', (_, change, before, request) => {
  expect(changedProductFields({...editedProduct, ...change}, {...completeRequest, ...before})).toEqual(request)
})

test.each([
  ['Size, Name', 'Size', 'Size, Colour', 'Size, Colour, Name'],
  ['Name', 'Size, Name', 'Size, Name, Colour', 'Name, Colour'],
  ['Size: S M', 'Size: S', 'Size: S L', 'Size: S L'],
])('merges questions: stored %s, opened as %s, changed to %s, result %s', (...lists) => {
  const [theirs = [], before = [], mine = [], merged] = lists.map(list =>
    list.split(', ').map(text => {
      const [question = '', options] = text.split(': ')
      return {question, inputType: 'text' as const, isRequired: true, dropdownOptions: options?.split(' ') ?? null}
    }),
  )
  expect(mergeQuestions(before, mine, theirs)).toEqual(merged)
})
