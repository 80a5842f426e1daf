import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import {type AlertContent, AlertModal, useDialog} from './AlertModal'
import {DialogProvider} from './DialogProvider'

jest.mock('#/data/backend', () => ({}))
let mockIsFocused = true
jest.mock('@react-navigation/native', () => ({useIsFocused: () => mockIsFocused}))
jest.useFakeTimers()

function DeleteDialog() {
  const [alert, setAlert] = useState<AlertContent | null>({
    title: 'Delete it?',
    // `cancel` is the left button, whatever it does.
    cancel: {text: 'Delete', onPress: () => setAlert({title: 'Deleted'})},
  })
  return <AlertModal alert={alert} setAlert={setAlert} />
}

test('a dialog ignores taps at first, and closes before its button opens the next dialog', async () => {
  const waitToRead = () => act(async () => jest.advanceTimersByTime(400))
  await render(<DeleteDialog />)
  await fireEvent.press(screen.getByText('Delete'))
  screen.getByText('Delete it?')
  await waitToRead()
  await fireEvent.press(screen.getByText('Delete'))
  screen.getByText('Deleted')
  expect(screen.queryByText('Delete')).toBeNull()
  await waitToRead()
  await fireEvent.press(screen.getByText('OK'))
  expect(screen.queryByText('Deleted')).toBeNull()
})

let showDialog = (_: AlertContent) => {}
function ScreenContent() {
  showDialog = useDialog()
  return null
}

test('a dialog waits until its screen is focused again', async () => {
  const page = () => (
    <DialogProvider>
      <ScreenContent />
    </DialogProvider>
  )
  await render(page())
  mockIsFocused = false
  await act(async () => showDialog({title: 'Saved'}))
  expect(screen.queryByText('Saved')).toBeNull()
  mockIsFocused = true
  await screen.rerender(page())
  screen.getByText('Saved')
})
