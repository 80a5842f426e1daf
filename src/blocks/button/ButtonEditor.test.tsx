/*
 * Runs the editor inside a small stateful host, so that each change comes back to it as a new
 * item. The test follows one new button from its first closing through naming by screen to a typed
 * title.
 */
import {fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import type {ButtonBlock} from '#/core/blocks'
import {Database} from '#/services/Database'
import type {EditActions} from '../editing/editorProps'
import {ButtonEditor} from './ButtonEditor'

// An empty module takes the place of the backend, so importing the services doesn't load the real
// one.
jest.mock('#/data/backend', () => ({}))

/** Holds the state of a button that has just been added, as the list of blocks does in the app. */
function Host() {
  const [item, setItem] = useState<ButtonBlock>({type: 'button_nav', title: ''})
  const [isOpen, setIsOpen] = useState(true)
  // Created once in a state initializer, so the editor gets the same object on every render.
  const [edit] = useState<EditActions<ButtonBlock>>(() => ({
    open: () => setIsOpen(true),
    close: () => setIsOpen(false),
    // Merges into the previous state rather than the rendered item, so successive changes build on
    // each other.
    change: change =>
      setItem(previous => ({...previous, ...(typeof change === 'function' ? change(previous) : change)})),
    showTools: () => {},
  }))
  return <ButtonEditor item={item} edit={edit} state={isOpen ? 'open' : 'closed'} />
}

const selectScreen = async (screenName: string) => {
  await fireEvent.press(screen.getByLabelText('Show all options'))
  await fireEvent.press(await screen.findByText(screenName))
}
const warning = () => screen.queryByText("This button isn't linked to anything.")

test('a button is named after its screen until a title is typed, and warns if closed without a screen', async () => {
  jest.spyOn(Database, 'getAllPortalMetadata').mockResolvedValue({a: {txtName: 'Lunch'}, b: {txtName: 'Buses'}})
  await render(<Host />)
  expect(warning()).toBeNull()
  await fireEvent.press(screen.getByText('✓ Done'))
  expect(warning()).toBeTruthy()

  await fireEvent.press(screen.getByLabelText('Button without a title'))
  await selectScreen('Lunch')
  expect(warning()).toBeNull()
  await selectScreen('Buses')
  // The title “Lunch” came from a selection, not from typing, so the next screen may replace it.
  expect(screen.getByLabelText('Title').props.value).toBe('Buses')
  await fireEvent.changeText(screen.getByLabelText('Title'), 'Ride home')
  await selectScreen('Lunch')
  expect(screen.getByLabelText('Title').props.value).toBe('Ride home')
})
