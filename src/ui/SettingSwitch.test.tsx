import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {SettingSwitch} from './SettingSwitch'

jest.mock('#/data/backend', () => ({}))

const shows = (text: 'On' | 'Off') => screen.getByRole('radio', {name: `Chat: ${text}`, checked: true})

test('shows the stored value, a change at once, and the stored value again if the change is refused', async () => {
  let answer = (_isSaved: boolean) => {}
  const onChange = jest.fn(() => new Promise<boolean>(resolve => (answer = resolve)))
  await render(<SettingSwitch header="Chat" value={undefined} onChange={onChange} />)
  shows('Off')

  await screen.rerender(<SettingSwitch header="Chat" value onChange={onChange} />)
  shows('On')

  await fireEvent.press(screen.getByText('Off'))
  expect(onChange).toHaveBeenCalledWith(false)
  shows('Off')
  await act(async () => answer(false))
  shows('On')

  await fireEvent.press(screen.getByText('Off'))
  await act(async () => answer(true))
  shows('Off')
})
