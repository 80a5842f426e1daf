import type {TextBlock} from '#/core/blocks'
import {textTools} from './textTools'

function after(item: TextBlock, ...names: string[]) {
  const now = {...item}
  for (const name of names) Object.assign(now, textTools.find(tool => tool.name === name)?.change(now))
  return now
}

const heading: TextBlock = {type: 'text_header', text: 'News', style: {textAlign: 'left', color: 'red'}}

test.each<[string, string[], object]>([
  ['a heading is already bold, so that only the second press shows', ['Bold'], {style: {fontWeight: 'bold'}}],
  ['pressed twice, a heading is thin', ['Bold', 'Bold'], {style: {fontWeight: 'normal'}}],
  ['larger and smaller don’t make up for each other', ['Larger', 'Smaller'], {fontSizeMultiplier: 1.04}],
  ['a paragraph keeps the heading’s style', ['Paragraph'], {type: 'text', style: {textAlign: 'left', color: 'red'}}],
  ['bullets come and go', ['Bullets', 'Bullets'], {bulletPoints: false}],
])('%s', (_, names, expected) => {
  expect(after(heading, ...names)).toMatchObject({text: 'News', ...expected})
})

test('typed bullets give way to those of the list', () => {
  const list: TextBlock = {type: 'text', text: '• Boots\n- Hat\n\n-5 degrees'}
  expect(after(list, 'Bullets')).toMatchObject({text: 'Boots\nHat\n\n-5 degrees', bulletPoints: true})
})
