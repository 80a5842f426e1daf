import type {TextBlock} from '#/core/blocks'
import {textTools} from './textTools'

function applyTools(item: TextBlock, ...names: string[]) {
  const result = {...item}
  for (const name of names) Object.assign(result, textTools.find(tool => tool.name === name)?.change(result))
  return result
}

const heading: TextBlock = {type: 'text_header', text: 'News', style: {textAlign: 'left', color: 'red'}}

test.each<[string, string[], object]>([
  [
    'the first press on “Bold” changes nothing visible, since headings are bold',
    ['Bold'],
    {style: {fontWeight: 'bold'}},
  ],
  ['the second press removes the bold style of a heading', ['Bold', 'Bold'], {style: {fontWeight: 'normal'}}],
  ['“Larger” and “Smaller” don’t cancel each other out', ['Larger', 'Smaller'], {fontSizeMultiplier: 1.04}],
  ['a paragraph keeps the heading’s style', ['Paragraph'], {type: 'text', style: {textAlign: 'left', color: 'red'}}],
  ['“Bullets” is a toggle', ['Bullets', 'Bullets'], {bulletPoints: false}],
])('%s', (_, names, expected) => {
  expect(applyTools(heading, ...names)).toMatchObject({text: 'News', ...expected})
})

test('turning on bullets removes those that were typed by hand', () => {
  const list: TextBlock = {type: 'text', text: '• Boots\n- Hat\n\n-5 degrees'}
  expect(applyTools(list, 'Bullets')).toMatchObject({text: 'Boots\nHat\n\n-5 degrees', bulletPoints: true})
})
