import {formatWebLinkTitle} from './formatWebLinkTitle'

test.each([
  ['https://www.example.org/a', 'example.org/a'],
  ['http://example.org', 'example.org'],
  ['example.org', 'example.org'],
  // Removes "https", and then the first "http" that is left: here it is in the path.
  ['https://example.org/http-basics', 'example.org/-basics'],
])('%s is titled %s', (link, title) => {
  expect(formatWebLinkTitle(link)).toBe(title)
})
