import {fireEvent, render, screen} from '@testing-library/react-native'
import {ProductForm} from './ProductForm'

jest.mock('#/data/backend', () => ({}))

const type = (field: string, text: string) => fireEvent.changeText(screen.getByPlaceholderText(field), text)
const press = (text: string) => fireEvent.press(screen.getByText(text))

test('a product can be saved only if it was changed and has a title and a price', async () => {
  const onSave = jest.fn()
  const customQuestions = [{question: 'Size', inputType: 'text' as const, isRequired: true}]
  await render(<ProductForm productID="p" name="Sail" price={1050} customQuestions={customQuestions} onSave={onSave} />)
  // A new question is empty, so it isn't a change yet.
  await press('Add Question')
  await press('Save')
  await type('Title', '')
  await press('Save')
  await type('Title', 'Mast')
  await type('Price', '')
  await press('Save')
  expect(onSave).not.toHaveBeenCalled()

  await press('Let customers pick their price')
  await press('This is a subscription')
  await press('Save')
  expect(onSave).not.toHaveBeenCalled()
  await type('Price', '19.9')
  await press('Save')
  expect(onSave).toHaveBeenCalledWith({
    name: 'Mast',
    price: '19.9',
    description: '',
    shippable: false,
    adjustableQuantity: false,
    customerSetsPrice: false,
    subscriptionInterval: 'month',
    customQuestions: [
      {question: 'Size', inputType: 'text', isRequired: true, dropdownOptions: null},
      {question: '', inputType: 'text', isRequired: true, dropdownOptions: null},
    ],
    isNew: false,
    productID: 'p',
    isEditing: true,
  })
})
