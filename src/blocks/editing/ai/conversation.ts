import {isKnown} from '#/blocks/BlockView'
import type {StoredBlock} from '#/core/blocks'

export type Message = {role: 'user' | 'assistant'; content: string}

/**
 * Appends a request to the conversation. The current blocks are sent along, since they may have been edited by hand.
 */
export const withWish = (history: Message[], blocks: StoredBlock[], prompt: string): Message[] =>
  blocks.length > 0
    ? [...history, {role: 'assistant', content: JSON.stringify(blocks)}, {role: 'user', content: prompt}]
    : [...history, {role: 'user', content: `Here’s the screen I would like you to create:\n${prompt}`}]

/** The blocks before the last request, and the conversation up to then. Null if the screen was empty. */
export function beforeLastWish(history: Message[]) {
  const index = history.findLastIndex(({role}) => role === 'assistant')
  const message = history[index]
  return message ? {history: history.slice(0, index), blocks: knownOf(JSON.parse(message.content || '[]'))} : null
}

const isBlock = (item: unknown): item is StoredBlock => item !== null && typeof item === 'object'

function knownOf(list: unknown): StoredBlock[] {
  if (!Array.isArray(list) || !list.every(isBlock)) throw new Error('Error setting content.')
  return list.filter(isKnown)
}

/** Extracts the blocks from a reply, without unknown types. Throws if the reply contains no list. */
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
