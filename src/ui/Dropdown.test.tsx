import {fireEvent, render, screen} from '@testing-library/react-native'
import {Dropdown} from './Dropdown'

jest.mock('#/data/backend', () => ({}))

test('somebody’s own answer takes the place of "Other"', async () => {
  const onSelect = jest.fn()
  const question = (value?: string) => (
    <Dropdown header="Fruit" items={[{value: 'fig', text: 'Fig'}]} value={value} onSelect={onSelect} allowOther />
  )
  await render(question())
  await fireEvent.press(screen.getByLabelText('Fruit'))
  await fireEvent.press(screen.getByText('Other'))
  expect(onSelect).toHaveBeenLastCalledWith('~OTHER~')

  await screen.rerender(question('~OTHER~'))
  const own = screen.getByPlaceholderText('Write your response here...')
  await fireEvent(own, 'blur')
  expect(onSelect).toHaveBeenCalledTimes(1)
  await fireEvent.changeText(own, 'Quince')
  await fireEvent(own, 'blur')
  expect(onSelect).toHaveBeenLastCalledWith('Quince')

  await screen.rerender(question('Quince'))
  expect(screen.getByText('Other')).toBeTruthy()
  expect(screen.getByDisplayValue('Quince')).toBeTruthy()
})
