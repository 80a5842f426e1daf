import {linksIn} from './LinkedText'

// "Be", "It" and "So" may begin a sentence after a missing space, but .be, .it and .so are also top-level domains.
test.each([
  ['See example.org/a, or write to jo@example.org.', ['example.org/a', 'jo@example.org']],
  ['详见https://example.org查看', ['https://example.org']],
  ['見て：www.example.org/案内 と', ['www.example.org/案内']],
  ['请写信给jo@example.org谢谢', ['jo@example.org']],
  ['Lunch is on the lawn.Be there by 5 PM.It rains at example.org.So come early', ['example.org']],
  ['Write to jo@example.org.In case of rain, call.', ['jo@example.org']],
  [
    'example.com, school.be, Example.Com, SCHOOL.BE and School.be',
    ['example.com', 'school.be', 'Example.Com', 'SCHOOL.BE', 'School.be'],
  ],
  ['wrenfield.com/x or Bit.Ly/Menu.It', ['wrenfield.com/x', 'Bit.Ly/Menu.It']],
  ['https://example.org/Menu.It to jo.So@example.org', ['https://example.org/Menu.It', 'jo.So@example.org']],
  [
    'Www.Example.Co.Uk, www.Schule.De, Info@Schule.De or jo@mail.Schule.De',
    ['Www.Example.Co.Uk', 'www.Schule.De', 'Info@Schule.De', 'jo@mail.Schule.De'],
  ],
])('%s', (text, links) => {
  const found = linksIn(text)
  expect(found.map(link => link.text)).toEqual(links)
  expect(found.map(({start, end}) => text.slice(start, end))).toEqual(links)
})
