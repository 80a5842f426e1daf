import {initialURLToLoad, nextURLToLoad} from './pageToLoad'

const viewer = 'https://docs.google.com/viewerng/viewer?embedded=true&url='
const menu = 'https://files.example.org/menu.pdf?alt=media&token=a+b'

test.each([
  ['https://example.org', 'https://example.org'],
  ['https://example.org/menu.pdf', `${viewer}https%3A%2F%2Fexample.org%2Fmenu.pdf`],
  [menu, viewer + encodeURIComponent(menu)],
  ['https://documents.example.org/viewer/menu.pdf', 'https://documents.example.org/viewer/menu.pdf'],
])('opening %s loads %s', (url, loaded) => expect(initialURLToLoad(url)).toBe(loaded))

const loadedURL = 'http://example.org/a'

test.each([
  ['an unencrypted page', 'http://example.org/a', 'https://example.org/a'],
  ['an encrypted page', 'https://example.org/b', loadedURL],
  ['a document', 'https://example.org/menu.pdf', `${viewer}https%3A%2F%2Fexample.org%2Fmenu.pdf`],
  ["the viewer's own URL", `${viewer}https%3A%2F%2Fexample.org%2Fmenu.pdf`, loadedURL],
])('the URL to load after the user has navigated to %s', (_, newURL, nextURL) =>
  expect(nextURLToLoad(loadedURL, newURL)).toBe(nextURL),
)
