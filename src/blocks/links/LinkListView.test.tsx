import {NavigationContext} from '@react-navigation/native'
import {fireEvent, render, screen} from '@testing-library/react-native'
import type {ContextType} from 'react'
import type {LinkListBlock} from '#/core/blocks'
import {showAlert} from '#/device/alert'
import {BlockContext} from '../blockContext'
import {LinkListView} from './LinkListView'

jest.mock('#/data/backend', () => ({}))
jest.mock('#/device/alert', () => ({showAlert: jest.fn()}))

type Row = NonNullable<LinkListBlock['rows']>[number]

test.each<[Row, string, string | null]>([
  [{title: 'Lunch', url: 'example.org/lunch'}, 'Lunch', 'https://example.org/lunch'],
  [{title: '', navName: 'Older', url: 'http://example.org/older'}, 'Older', 'http://example.org/older'],
  [{title: '{{Name}}', url: '{{Page}}'}, 'Priya', 'https://priya.example.org'],
  [{title: 'Nowhere', url: '{{Missing}}'}, 'Nowhere', null],
])('%j has the title %s and opens %s', async (row, title, url) => {
  const push = jest.fn()
  await render(
    <NavigationContext value={{push} as unknown as ContextType<typeof NavigationContext>}>
      <BlockContext value={{dataSourceRow: {Name: 'Priya', Page: 'priya.example.org'}}}>
        <LinkListView item={{type: 'link_list', rows: [row]}} />
      </BlockContext>
    </NavigationContext>,
  )
  await fireEvent.press(screen.getByText(title))
  if (url) expect(push).toHaveBeenCalledWith('webNav', {title, url})
  else expect(showAlert).toHaveBeenCalledWith('Oops!', "This item isn't linked to a website, sorry 😕")
})
