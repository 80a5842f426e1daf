import type {GivenProduct, ProductResult} from '#/blocks/product/editedProduct'
import type {ProductRequest} from '#/core/paymentRequests'
import {productRequest} from './productRequest'

const flags = {shippable: false, adjustableQuantity: true, customerSetsPrice: false}
const customQuestions = [{question: 'Size', inputType: 'text' as const, isRequired: true}]
const typed: ProductResult = {
  ...flags,
  name: 'Club',
  price: '20.50',
  description: 'Each Tuesday',
  subscriptionInterval: 'month',
  customQuestions,
  isNew: false,
  isEditing: true,
}
const emptied = {...typed, name: '', price: '', description: '', subscriptionInterval: null, customQuestions: null}
const all = {
  ...flags,
  name: 'Club',
  price: 2050,
  description: 'Each Tuesday',
  subscriptionInterval: 'month' as const,
  customQuestions,
}

test.each<[string, ProductResult, GivenProduct | undefined, ProductRequest]>([
  ['new', typed, undefined, all],
  ['new and nearly empty', emptied, undefined, {...flags, name: 'New Product', price: 100, description: ''}],
  ['changed', typed, {}, all],
  ['free', {...emptied, price: '0.00'}, {}, {...flags, price: 0}],
  ['as empty as before', emptied, {description: '', customQuestions: [], subscriptionInterval: null}, flags],
  [
    'emptied',
    emptied,
    {description: 'Old', customQuestions, subscriptionInterval: 'year'},
    {...flags, description: '', customQuestions: [], subscriptionInterval: null},
  ],
])('of a product that is %s', (_, result, old, request) => {
  expect(productRequest(result, old)).toEqual(request)
})
