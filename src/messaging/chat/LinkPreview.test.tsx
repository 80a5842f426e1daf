import {render, screen} from '@testing-library/react-native'
import {LinkPreview} from './LinkPreview'

const html = `<head><title>Robots &amp; more</title><meta name="description" content="Plain words">
  <meta property="og:description" content="Bring your own &quot;cardboard&quot;"></head><svg><title>Icon</title></svg>`

test('a link preview shows the page’s title and description, or nothing if the page can’t be read', async () => {
  const responses: Record<string, object> = {
    'https://example.org/robots': {
      ok: true,
      headers: new Headers({'Content-Type': 'text/html'}),
      text: async () => html,
    },
  }
  jest.spyOn(globalThis, 'fetch').mockImplementation(async url => {
    const response = responses[String(url)]
    if (!response) throw new Error('offline')
    return response as Response
  })
  await render(
    <>
      <LinkPreview url="https://example.org/away" onPress={() => {}} />
      <LinkPreview url="https://example.org/robots" onPress={() => {}} />
    </>,
  )
  await screen.findByText('Robots & more')
  screen.getByText('Bring your own "cardboard"')
  expect(screen.getAllByRole('button')).toHaveLength(1)
})
