import {fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import {type AlertContent, AlertModal} from './AlertModal'

jest.mock('#/data/backend', () => ({}))

function Owner() {
  const [alert, setAlert] = useState<AlertContent | null>({
    title: 'Delete it?',
    cancel: {text: 'Delete', onPress: () => setAlert({title: 'Deleted'})},
  })
  return <AlertModal alert={alert} setAlert={setAlert} />
}

test('a button closes the dialog before it acts, so that it can open the next one', async () => {
  await render(<Owner />)
  await fireEvent.press(screen.getByText('Delete'))
  screen.getByText('Deleted')
  expect(screen.queryByText('Delete')).toBeNull()
  await fireEvent.press(screen.getByText('OK'))
  expect(screen.queryByText('Deleted')).toBeNull()
})
