import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {SettingSwitch} from './SettingSwitch'

jest.mock('#/data/backend', () => ({}))

const expectState = (text: 'On' | 'Off') => screen.getByRole('radio', {name: `Chat: ${text}`, checked: true})

test('shows the stored value, a change at once, and the stored value again if the change is refused', async () => {
  let finishSaving = (_isSaved: boolean) => {}
  const onChange = jest.fn(() => new Promise<boolean>(resolve => (finishSaving = resolve)))
  await render(<SettingSwitch header="Chat" value={undefined} onChange={onChange} />)
  expectState('Off')

  await screen.rerender(<SettingSwitch header="Chat" value onChange={onChange} />)
  expectState('On')

  await fireEvent.press(screen.getByText('Off'))
  expect(onChange).toHaveBeenCalledWith(false)
  expectState('Off')
  await act(async () => finishSaving(false))
  expectState('On')

  await fireEvent.press(screen.getByText('Off'))
  await act(async () => finishSaving(true))
  expectState('Off')
})
