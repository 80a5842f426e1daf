import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import {type AlertContent, AlertModal, useDialog} from './AlertModal'
import {WithDialog} from './WithDialog'

jest.mock('#/data/backend', () => ({}))
let mockIsInFront = true
jest.mock('@react-navigation/native', () => ({useIsFocused: () => mockIsInFront}))
jest.useFakeTimers()

function Owner() {
  const [alert, setAlert] = useState<AlertContent | null>({
    title: 'Delete it?',
    cancel: {text: 'Delete', onPress: () => setAlert({title: 'Deleted'})},
  })
  return <AlertModal alert={alert} setAlert={setAlert} />
}

test('ignores taps until there was time to read, then closes before the action opens the next dialog', async () => {
  const read = () => act(async () => jest.advanceTimersByTime(400))
  await render(<Owner />)
  await fireEvent.press(screen.getByText('Delete'))
  screen.getByText('Delete it?')
  await read()
  await fireEvent.press(screen.getByText('Delete'))
  screen.getByText('Deleted')
  expect(screen.queryByText('Delete')).toBeNull()
  await read()
  await fireEvent.press(screen.getByText('OK'))
  expect(screen.queryByText('Deleted')).toBeNull()
})

let tell = (_: AlertContent) => {}
function Saving() {
  tell = useDialog()
  return null
}

test('a dialog waits until its screen is focused again', async () => {
  const page = () => (
    <WithDialog>
      <Saving />
    </WithDialog>
  )
  await render(page())
  mockIsInFront = false
  await act(async () => tell({title: 'Saved'}))
  expect(screen.queryByText('Saved')).toBeNull()
  mockIsInFront = true
  await screen.rerender(page())
  screen.getByText('Saved')
})
