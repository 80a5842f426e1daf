import {isKnown} from '#/blocks/BlockView'
import type {StoredBlock} from '#/core/blocks'

export type Message = {role: 'user' | 'assistant'; content: string}

/** The conversation with the next wish, after the blocks as they are now, which may have been edited by hand. */
export const withWish = (history: Message[], blocks: StoredBlock[], prompt: string): Message[] =>
  blocks.length > 0
    ? [...history, {role: 'assistant', content: JSON.stringify(blocks)}, {role: 'user', content: prompt}]
    : [...history, {role: 'user', content: `Here’s the screen I would like you to create:\n${prompt}`}]

/** The blocks as they were before the last wish, and the conversation until then; null when the screen was empty. */
export function beforeLastWish(history: Message[]) {
  const place = history.findLastIndex(({role}) => role === 'assistant')
  const message = history[place]
  return message ? {history: history.slice(0, place), blocks: knownOf(JSON.parse(message.content || '[]'))} : null
}

const isBlock = (item: unknown): item is StoredBlock => item !== null && typeof item === 'object'

function knownOf(list: unknown): StoredBlock[] {
  if (!Array.isArray(list) || !list.every(isBlock)) throw new Error('Error setting content.')
  return list.filter(isKnown)
}

/** The blocks that stand somewhere in a reply, without kinds that were never heard of. Throws when there is no list. */
export function blocksIn(reply: string): StoredBlock[] {
  const [from, to] = [reply.indexOf('['), reply.lastIndexOf(']')]
  if (from < 0 || to < from) throw new Error('Response was badly formatted; missing an opening/closing bracket.')
  let list: unknown
  try {
    list = JSON.parse(reply.slice(from, to + 1))
  } catch {
    throw new Error('Error parsing JSON.')
  }
  return knownOf(list)
}
