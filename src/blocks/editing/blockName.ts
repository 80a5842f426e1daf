import type {StoredBlock} from '#/core/blocks'
import {truncate} from '#/core/text'

const kinds: Record<string, string> = {
  text_header: 'header',
  commerce_product: 'product',
  horizontal_line: 'line',
  blank_space: 'space',
  link_list: 'link list',
  expandable_list: 'accordion list',
  data_source: 'data feed',
  html: 'HTML',
  form_question: 'question',
}

type BlockWithText = StoredBlock & {question?: string; title?: string; text?: string}

/** The accessible name of a block, such as "block 2, text: Lunch is at noon". */
export function blockName(block: StoredBlock, index: number) {
  const {type, question, title, text}: BlockWithText = block
  const kind = kinds[type] ?? type.replace(/_.*/, '')
  const content = truncate((question || title || text || '').trim(), 40)
  return `block ${index + 1}, ${kind}${content && `: ${content}`}`
}
