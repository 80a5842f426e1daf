import {fireEvent, render, screen} from '@testing-library/react-native'
import {openExternalURL} from '#/device/openExternalURL'
import {BlockContext} from '../blockContext'
import {frameSize} from './frameSize'
import {HTMLView} from './HTMLView'

jest.mock('#/data/backend', () => ({}))
jest.mock('#/device/openExternalURL', () => ({openExternalURL: jest.fn()}))
jest.mock('#/device/EmbeddedPage', () => ({EmbeddedPage: 'EmbeddedPage'}))

test('markup from a spreadsheet cell is rendered, but its scripts don’t run', async () => {
  const Note =
    '<b>at noon</b><script>steal()</script><a href="javascript:steal()">menu</a><iframe src="data:text/html,x"></iframe>'
  await render(
    <BlockContext value={{dataSourceRow: {Note}}}>
      <HTMLView
        item={{
          type: 'html',
          code: 'Lunch {{Note}} <a href="https://example.org/map">way</a><iframe src="//example.org/film"></iframe>',
        }}
      />
    </BlockContext>,
  )
  expect(await screen.findByText('at noon')).toHaveStyle({fontWeight: 'bold'})
  await fireEvent.press(screen.getByText('menu'))
  await fireEvent.press(screen.getByText('way'))
  expect(jest.mocked(openExternalURL).mock.calls).toEqual([['https://example.org/map']])

  expect(screen.queryByText(/steal/)).toBeNull()
  expect(JSON.stringify(screen.toJSON()).match(/"url":"[^"]*"/g)).toEqual(['"url":"https://example.org/film"'])
})

test.each([
  [
    {width: '560', height: '315'},
    {width: 280, height: 157.5},
  ],
  [
    {width: '100%', height: '400px'},
    {width: 280, height: 400},
  ],
  [{}, {width: 280, height: 150}],
])('an iframe of size %j is rendered with %j', (attributes, size) => expect(frameSize(attributes, 280)).toEqual(size))
