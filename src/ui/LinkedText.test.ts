import {linksIn} from './LinkedText'

test.each([
  ['See example.org/a, or write to jo@example.org.', ['example.org/a', 'jo@example.org']],
  ['详见https://example.org查看', ['https://example.org']],
  ['見て：www.example.org/案内 と', ['www.example.org/案内']],
  ['请写信给jo@example.org谢谢', ['jo@example.org']],
])('%s', (text, links) => {
  const found = linksIn(text)
  expect(found.map(link => link.text)).toEqual(links)
  expect(found.map(({start, end}) => text.slice(start, end))).toEqual(links)
})
