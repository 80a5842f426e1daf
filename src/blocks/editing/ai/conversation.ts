import {isKnownBlock} from '#/blocks/BlockView'
import type {StoredBlock} from '#/core/blocks'

export type Message = {role: 'user' | 'assistant'; content: string}

/**
 * Appends a request to the conversation. The current blocks are included as if the AI had written them, since they may
 * have been edited by hand.
 */
export const withRequest = (history: Message[], blocks: StoredBlock[], prompt: string): Message[] =>
  blocks.length > 0
    ? [...history, {role: 'assistant', content: JSON.stringify(blocks)}, {role: 'user', content: prompt}]
    : [...history, {role: 'user', content: `Here’s the screen I would like you to create:\n${prompt}`}]

/**
 * The blocks before the last request, and the conversation before that request. Requests that were made on an empty
 * screen are skipped. Null if there are only such requests.
 */
export function beforeLastRequest(history: Message[]) {
  const index = history.findLastIndex(({role}) => role === 'assistant')
  const message = history[index]
  return message ? {history: history.slice(0, index), blocks: knownBlocksIn(JSON.parse(message.content || '[]'))} : null
}

const isBlock = (item: unknown): item is StoredBlock => item !== null && typeof item === 'object'

function knownBlocksIn(list: unknown): StoredBlock[] {
  if (!Array.isArray(list) || !list.every(isBlock)) throw new Error('Error setting content.')
  return list.filter(isKnownBlock)
}

/** Extracts the blocks from a reply, without unknown types. Throws if the reply contains no list. */
export function blocksIn(reply: string): StoredBlock[] {
  const [start, end] = [reply.indexOf('['), reply.lastIndexOf(']')]
  if (start < 0 || end < start) throw new Error('Response was badly formatted; missing an opening/closing bracket.')
  let list: unknown
  try {
    list = JSON.parse(reply.slice(start, end + 1))
  } catch {
    throw new Error('Error parsing JSON.')
  }
  return knownBlocksIn(list)
}
