import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import {IconPicker} from './IconPicker'

jest.mock('#/data/backend', () => ({}))

test('the search matches all words, and excludes icons that are only kept for old records', async () => {
  const onSelectIcon = jest.fn()
  await render(<IconPicker onSelectIcon={onSelectIcon} />)
  await fireEvent.press(screen.getByLabelText('Icon'))

  const search = await screen.findByLabelText('Search')
  await fireEvent.changeText(search, 'heart calendar')
  await fireEvent.press(await screen.findByLabelText('calendar-heart'))
  expect(onSelectIcon).toHaveBeenCalledTimes(1)

  // There are icons with this word in their names, but only old records use them.
  await fireEvent.changeText(search, 'fallowmere')
  expect(await screen.findByText('No icons found.')).toBeTruthy()
})

test('an uploaded image becomes the icon, and after a failed upload the user can try again', async () => {
  jest.spyOn(Util, 'pickMedia').mockResolvedValueOnce('file:///one.png').mockResolvedValueOnce('file:///two.png')
  const alert = jest.spyOn(Util, 'alert').mockReturnValue()
  const upload = jest.spyOn(Firebase, 'uploadMedia')
  let finishUpload = (_: string) => {}
  upload
    .mockReturnValueOnce(new Promise(resolve => (finishUpload = resolve)))
    .mockRejectedValueOnce(new Error('refused'))

  const [oldCallback, newCallback] = [jest.fn(), jest.fn()]
  await render(<IconPicker iconURL="https://x.org/old.png" onSetIconURL={oldCallback} />)
  await fireEvent.press(screen.getByLabelText('Icon'))
  await fireEvent.press(screen.getByText('Upload Image'))
  expect(await screen.findByText('0% uploaded...')).toBeTruthy()
  // The form around the picker renders again during the upload. After that, only its new callback is up to date.
  await screen.rerender(<IconPicker iconURL="https://x.org/old.png" onSetIconURL={newCallback} />)
  finishUpload('https://x.org/new.png')
  await waitFor(() => expect(newCallback).toHaveBeenCalledWith('https://x.org/new.png'))
  expect(oldCallback).not.toHaveBeenCalled()

  await fireEvent.press(await screen.findByText('Upload Image'))
  await waitFor(() => expect(alert).toHaveBeenCalled())
  expect(await screen.findByText('Upload Image')).toBeTruthy()
  expect(newCallback).toHaveBeenCalledTimes(1)
})
