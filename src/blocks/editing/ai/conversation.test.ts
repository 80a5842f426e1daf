import {beforeLastRequest, blocksIn, type Message, withRequest} from './conversation'

jest.mock('#/data/backend', () => ({}))

const textBlock = (text: string) => ({type: 'text', text})

test('every request contains the current blocks, and requests are undone one by one', () => {
  const first = withRequest([], [], 'A menu')
  expect(first).toEqual([
    {role: 'user', content: 'Here’s the screen I would like you to create:\nA menu'},
  ] satisfies Message[])
  expect(beforeLastRequest(first)).toBeNull()

  const second = withRequest(first, [textBlock('Soup'), {type: 'hologram'}], 'Add a dessert')
  const third = withRequest(second, [textBlock('Soup'), textBlock('Pie')], 'No soup')
  expect(third.map(({role}) => role)).toEqual(['user', 'assistant', 'user', 'assistant', 'user'])
  expect(beforeLastRequest(third)).toEqual({history: second, blocks: [textBlock('Soup'), textBlock('Pie')]})
  expect(beforeLastRequest(second)).toEqual({history: first, blocks: [textBlock('Soup')]})
})

test.each<[string, unknown]>([
  ['Sure!\n```json\n[{"type":"text","text":"[Soup]"}]\n```\nAnything else?', [textBlock('[Soup]')]],
  ['[{"type":"text_header"},{"type":"header"},{"type":"data_source"}]', [{type: 'text_header'}, {type: 'data_source'}]],
  ['[{"type":"video_youtube"}]', []],
  ['I would rather not.', 'missing an opening/closing bracket'],
  ['] and [', 'missing an opening/closing bracket'],
  ['[{"type":]', 'Error parsing JSON.'],
  ['[null]', 'Error setting content.'],
])('the reply %j results in %j', (reply, expected) => {
  if (typeof expected === 'string') expect(() => blocksIn(reply)).toThrow(expected)
  else expect(blocksIn(reply)).toEqual(expected)
})
