import {NavigationContext} from '@react-navigation/native'
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import type {ContextType} from 'react'
import type {Product} from '#/core/paymentRecords'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {ProductView} from './ProductView'
import {ShopProvider} from './ShopProvider'

jest.mock('#/data/backend', () => ({}))
jest.mock('#/ui/BottomSheetModal', () => ({BottomSheetModal: 'Sheet'}))

const size = {question: 'Size', inputType: 'text', isRequired: true}
/** A required question that buyers can't see, since it has no text. The checkout must skip it. */
const withoutText = {question: '', inputType: 'text', isRequired: true}

test('checkout asks the seller’s questions first, and a failure shows the reason and keeps the answers', async () => {
  const product: Product = {
    id: 'p',
    name: 'Jersey',
    default_price: {id: 'price', unit_amount: 1000},
    metadata: {customQuestions: JSON.stringify([size, withoutText])},
  }
  jest.spyOn(Database, 'fetchStripeConnectedAccountProduct').mockResolvedValue(product)
  const start = jest.spyOn(Database, 'stripeConnectedAccountCreateCheckoutSession')
  start.mockResolvedValueOnce({success: false, message: 'Sold out'})
  start.mockResolvedValue({success: true, checkoutSessionURL: 'https://pay.example.org/1'})
  const alert = jest.spyOn(Util, 'alert').mockImplementation()

  await render(
    <NavigationContext value={{isFocused: () => true} as unknown as ContextType<typeof NavigationContext>}>
      <ShopProvider>
        <ProductView item={{type: 'commerce_product', productID: 'p'}} />
      </ShopProvider>
    </NavigationContext>,
  )
  const press = async () => fireEvent.press(await screen.findByText('Checkout'))
  expect(await screen.findByText('$10')).toBeTruthy()
  await press()
  await fireEvent.changeText(screen.getByLabelText('Size'), '  ')
  await press()
  expect(start).not.toHaveBeenCalled()

  await fireEvent.changeText(screen.getByLabelText('Size'), 'XL')
  await press()
  await act(async () => {})
  expect(alert).toHaveBeenCalledWith(expect.anything(), 'Sold out')
  await press()
  await act(async () => {})
  expect(start.mock.calls).toEqual([
    ['p', {Size: 'XL'}],
    ['p', {Size: 'XL'}],
  ])
})
