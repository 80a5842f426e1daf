import {initialURLToLoad, nextURLToLoad} from './pageToLoad'

const viewer = 'https://docs.google.com/viewerng/viewer?embedded=true&url='
const menu = 'https://files.example.org/menu.pdf?alt=media&token=a+b'

test.each([
  ['https://example.org', 'https://example.org'],
  ['https://example.org/menu.pdf', `${viewer}https%3A%2F%2Fexample.org%2Fmenu.pdf`],
  [menu, viewer + encodeURIComponent(menu)],
  ['https://documents.example.org/viewer/menu.pdf', 'https://documents.example.org/viewer/menu.pdf'],
])('opening %s loads %s', (url, loaded) => expect(initialURLToLoad(url)).toBe(loaded))

test.each([
  ['an unencrypted page', 'http://example.org/a', 'https://example.org/a'],
  ['a link on the page', 'https://example.org/b', 'http://example.org/a'],
  ['a linked document', 'https://example.org/menu.pdf', `${viewer}https%3A%2F%2Fexample.org%2Fmenu.pdf`],
  ["the viewer's own URL", `${viewer}https%3A%2F%2Fexample.org%2Fmenu.pdf`, 'http://example.org/a'],
])('what is loaded after the user has navigated to %s', (_, reported, loaded) =>
  expect(nextURLToLoad('http://example.org/a', reported)).toBe(loaded),
)
