import {fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import type {AccordionBlock} from '#/core/blocks'
import type {EditActions} from '../editing/editorProps'
import {AccordionEditor} from './AccordionEditor'

jest.mock('#/data/backend', () => ({}))

/** A row with a field that this version doesn't know. Editing must keep it. */
const row = (name: string) => ({
  header: [{type: 'text_header', text: name, sparkle: 3}],
  body: [{type: 'text', text: `about ${name}`}],
})

const onItem = jest.fn<void, [AccordionBlock]>()

function Host({content = [row('one'), row('two')]}: Pick<AccordionBlock, 'content'>) {
  const [item, setItem] = useState<AccordionBlock>({type: 'expandable_list', content})
  const [edit] = useState<EditActions<AccordionBlock>>(() => ({
    open: () => {},
    close: () => {},
    change: change =>
      setItem(previous => ({...previous, ...(typeof change === 'function' ? change(previous) : change)})),
    showTools: () => {},
  }))
  onItem(item)
  return <AccordionEditor item={item} edit={edit} state="open" />
}

test('rows can be edited, removed and added', async () => {
  await render(<Host />)
  await fireEvent.changeText(screen.getByDisplayValue('two'), 'second')
  await fireEvent.changeText(screen.getByDisplayValue('about two'), 'new')
  const second = {header: [{type: 'text_header', text: 'second', sparkle: 3}], body: [{type: 'text', text: 'new'}]}
  expect(onItem).toHaveBeenLastCalledWith({type: 'expandable_list', content: [row('one'), second]})

  const [first] = screen.getAllByLabelText('Delete this row')
  if (first) await fireEvent.press(first)
  expect(onItem).toHaveBeenLastCalledWith({type: 'expandable_list', content: [second]})
  expect(screen.queryByLabelText('Delete this row')).toBeNull()

  await fireEvent(screen.getByDisplayValue('second'), 'focus')
  await fireEvent.press(screen.getByLabelText('Smaller'))
  expect(screen.queryByLabelText('Paragraph')).toBeNull()
  await fireEvent.press(screen.getByText('Add an Expandable Item'))
  const [{header = []} = {}, newRow] = onItem.mock.lastCall?.[0].content ?? []
  expect(header).toMatchObject([{text: 'second', fontSizeMultiplier: 0.8}])
  expect(newRow).toEqual({header: [{...header[0], text: ''}], body: [{type: 'text', text: ''}]})
})

test('an accordion with a picture in a row can’t be edited', async () => {
  await render(<Host content={[row('one'), {header: [{type: 'image'}], body: []}]} />)
  expect(screen.getByText('Uh oh...')).toBeTruthy()
  expect(screen.queryByDisplayValue('one')).toBeNull()
})
