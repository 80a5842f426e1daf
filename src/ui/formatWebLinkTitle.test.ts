import {formatWebLinkTitle} from './formatWebLinkTitle'

test.each([
  ['https://www.example.org/a', 'example.org/a'],
  ['http://example.org', 'example.org'],
  ['example.org', 'example.org'],
  ['https://example.org/http-basics', 'example.org/-basics'],
])('%s is titled %s', (link, title) => {
  expect(formatWebLinkTitle(link)).toBe(title)
})
