import {fireEvent, render, screen} from '@testing-library/react-native'
import {CustomColorPicker} from './CustomColorPicker'

test.each([
  ['', '#000000'],
  ['nonsense', '#000000'],
  ['#FFF', '#ffffff'],
])('opened with "%s", the picker immediately reports %s', async (initialColor, hex) => {
  const [onUpdateColor, setShowColorPicker] = [jest.fn(), jest.fn()]
  await render(<CustomColorPicker {...{initialColor, onUpdateColor, setShowColorPicker}} />)
  expect(onUpdateColor.mock.calls).toEqual([[hex]])
  await fireEvent.press(screen.getByRole('button', {name: 'Done'}))
  expect(setShowColorPicker).toHaveBeenCalledWith(false)
})
