import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {OverlayHost} from './Overlay'
import {showToast} from './Toast'

test('a toast is replaced by the next one, and disappears by itself or when tapped', async () => {
  jest.useFakeTimers()
  await render(<OverlayHost />)
  await act(() => showToast('error', 'Error', 'The card was refused.'))
  await act(() => showToast('success', 'Success!', 'Invoice created'))
  expect(screen.queryByText('Error')).toBeNull()
  screen.getByText('Invoice created')
  await act(() => jest.advanceTimersByTime(5000))
  expect(screen.queryByText('Success!')).toBeNull()

  await act(() => showToast('info', 'Added'))
  await fireEvent.press(screen.getByText('Added'))
  await act(() => jest.advanceTimersByTime(1000))
  expect(screen.queryByText('Added')).toBeNull()
})
