import {linkifyURLs, plainText, resolvePlaceholders, splitIntoURLsAndWords} from './textParser'

const user = {firstName: 'Ann', uid: 'u1', type: 'parent'}
const row = {Price: '5', Room: ''}

test.each([
  ['Hi {{member.firstName || friend}}!', {user}, ['Hi ', 'Ann', '!']],
  ['Hi {{member.firstName || friend}}!', {user: {}}, ['Hi ', 'friend', '!']],
  ['{{member.uid}}', {user}, ['', 'u1', '']],
  // Only some fields of the member may be shown.
  ['{{member.type || pal}}', {user}, ['', 'pal', '']],
  ['{{member.type}}', {user}, ['', '', '']],
  // Without a member, the name is looked up in the data row. Without a row, even the fallback is left out.
  ['{{member.nickname || pal}}', {}, ['', '', '']],
  ['{{member.nickname || pal}}', {dataSourceRow: {'member.nickname': 'Bo'}}, ['', 'Bo', '']],
  ['{{Price || n/a}}', {dataSourceRow: row}, ['', '5', '']],
  ['{{Room || n/a}}', {dataSourceRow: row}, ['', 'n/a', '']],
  // The fallback must follow " || ", with both spaces.
  ['{{Room||n/a}}', {dataSourceRow: row}, ['', '', '']],
  ['{{toString || n/a}}', {dataSourceRow: row}, ['', 'n/a', '']],
  ['{{Price || n/a}}', {}, ['', '', '']],
  // An unmatched "}}" removes the text before or after it, but only if there is a "{{" elsewhere.
  ['a}}b{{c}}d', {}, ['', 'b', '', 'd']],
  ['x{{c}}d}}e', {}, ['x', '', 'd']],
  ['a}} b', {}, ['a}} b']],
  ['a\nb', {bulletPoints: true}, ['• a\n• b']],
  ['', {bulletPoints: true}, []],
  [undefined, {}, []],
])('placeholders of %p with %j', (text, options, pieces) => {
  expect(resolvePlaceholders(text, options)).toEqual(pieces)
})

test('the letter in a link placeholder decides the type of the link', () => {
  const navigateToLink = jest.fn()
  const text = 'Call {{p:555-1234}} or {{e:jo@example.org}}, see {{w:https://example.org}}{{x:example.org}}'
  const pieces = resolvePlaceholders(text, {navigateToLink})
  expect(pieces.filter(piece => typeof piece === 'object')).toEqual([
    {type: 'phone', link: '555-1234', text: '555-1234', navigate: navigateToLink},
    {type: 'email', link: 'jo@example.org', text: 'jo@example.org', navigate: navigateToLink},
    {type: 'web', link: 'https://example.org', text: 'https://example.org', navigate: navigateToLink},
    {type: 'web', link: 'example.org', text: 'example.org', navigate: navigateToLink},
  ])
  expect(plainText(pieces)).toBe('Call 555-1234 or jo@example.org, see https://example.orgexample.org')
})

test.each([
  ['see example.org.', ['', 'see', ' ', 'example.org', '.']],
  ['https://a.example/b?c d', ['', 'https://a.example/b?c', ' ', 'd', '']],
  ['www.example.org', ['', 'www', '.', 'example.org', '']],
  ['my.app.example', ['', 'my.app', '.', 'example', '']],
  ['', ['']],
])('%p is split into URLs, words and the rest', (text, parts) => {
  expect(splitIntoURLsAndWords(text)).toEqual(parts)
})

test.each([
  ['Go to example.org.', 'https://example.org', 'example.org'],
  // Punctuation directly after a URL with a scheme stays in the link's text, but isn't part of its address.
  ['(see https://example.org/a).', 'https://example.org/a', 'https://example.org/a).'],
  // Placeholders aren't filled here. Only the braces after the URL are removed.
  ['{{w:https://example.org}}', 'https://example.org', 'https://example.org'],
  ['HTTPS://example.org/Menu', 'HTTPS://example.org/Menu', 'HTTPS://example.org/Menu'],
  // A number with decimals looks like a short domain.
  ['about 3.14', 'https://3.14', '3.14'],
])('the URL in %p becomes a link', (message, link, linkText) => {
  const navigate = jest.fn()
  const pieces = linkifyURLs(message, navigate)
  expect(pieces.filter(piece => typeof piece === 'object')).toEqual([
    {type: 'web', link, text: linkText, navigate, textStyle: {textDecorationLine: 'underline'}},
  ])
  expect(plainText(pieces)).toBe(message.replace(/\}\}$/, ''))
})
