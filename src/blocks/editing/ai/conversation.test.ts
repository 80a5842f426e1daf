import {beforeLastWish, blocksIn, type Message, withWish} from './conversation'

jest.mock('#/data/backend', () => ({}))

const text = (words: string) => ({type: 'text', text: words})

test('every request contains the current blocks, and requests are undone one by one', () => {
  const first = withWish([], [], 'A menu')
  expect(first).toEqual([
    {role: 'user', content: 'Here’s the screen I would like you to create:\nA menu'},
  ] satisfies Message[])
  expect(beforeLastWish(first)).toBeNull()

  const second = withWish(first, [text('Soup'), {type: 'hologram'}], 'Add a dessert')
  const third = withWish(second, [text('Soup'), text('Pie')], 'No soup')
  expect(third.map(({role}) => role)).toEqual(['user', 'assistant', 'user', 'assistant', 'user'])
  expect(beforeLastWish(third)).toEqual({history: second, blocks: [text('Soup'), text('Pie')]})
  expect(beforeLastWish(second)).toEqual({history: first, blocks: [text('Soup')]})
})

test.each<[string, unknown]>([
  ['Sure!\n```json\n[{"type":"text","text":"[Soup]"}]\n```\nAnything else?', [text('[Soup]')]],
  ['[{"type":"text_header"},{"type":"header"},{"type":"data_source"}]', [{type: 'text_header'}, {type: 'data_source'}]],
  ['[{"type":"video_youtube"}]', []],
  ['I would rather not.', 'missing an opening/closing bracket'],
  ['] and [', 'missing an opening/closing bracket'],
  ['[{"type":]', 'Error parsing JSON.'],
  ['[null]', 'Error setting content.'],
])('the reply %j contains %j', (reply, expected) => {
  if (typeof expected === 'string') expect(() => blocksIn(reply)).toThrow(expected)
  else expect(blocksIn(reply)).toEqual(expected)
})
