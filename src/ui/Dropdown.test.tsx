import {fireEvent, render, screen} from '@testing-library/react-native'
import {Dropdown} from './Dropdown'

jest.mock('#/data/backend', () => ({}))

test('free text replaces the value "Other"', async () => {
  const onSelect = jest.fn()
  const question = (value?: string) => (
    <Dropdown header="Fruit" items={[{value: 'fig', text: 'Fig'}]} value={value} onSelect={onSelect} allowOther />
  )
  await render(question())
  await fireEvent.press(screen.getByLabelText('Fruit'))
  await fireEvent.press(screen.getByText('Other'))
  expect(onSelect).toHaveBeenLastCalledWith('~OTHER~')

  await screen.rerender(question('~OTHER~'))
  const freeText = screen.getByPlaceholderText('Write your response here...')
  // While "Figs" is being typed, the text is equal to an option for a moment.
  for (const text of ['Fig', 'fig', 'Figs']) {
    await fireEvent.changeText(freeText, text)
    expect(onSelect).toHaveBeenLastCalledWith(text)
    await screen.rerender(question(text))
    expect(freeText.props.value).toBe(text)
  }
  await fireEvent(freeText, 'blur')
  expect(screen.getByText('Other')).toBeTruthy()
  expect(screen.getByDisplayValue('Figs')).toBeTruthy()

  await fireEvent.changeText(freeText, '')
  expect(onSelect).toHaveBeenLastCalledWith('~OTHER~')
})

test('text that matches several options is reset on blur, and Enter selects the only match', async () => {
  const onSelect = jest.fn()
  const rooms = [
    {value: {floor: 1}, text: 'Ash room'},
    {value: {floor: 2}, text: 'Oak room'},
  ]
  await render(<Dropdown header="Room" items={rooms} value={{floor: 1}} onSelect={onSelect} enableAutocomplete />)
  const field = screen.getByLabelText('Room')
  await fireEvent.changeText(field, 'room')
  await fireEvent(field, 'submitEditing')
  expect(onSelect).not.toHaveBeenCalled()
  await fireEvent(field, 'blur')
  expect(field.props.value).toBe('Ash room')

  await fireEvent.changeText(field, 'oak')
  await fireEvent(field, 'submitEditing')
  expect(onSelect).toHaveBeenCalledWith({floor: 2})
})
