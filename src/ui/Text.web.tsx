import {Children, createElement, type ReactNode} from 'react'
import {Text as SystemText} from 'react-native'
import type {TextProps} from './Text'

/**
 * A browser that translates a page puts its own elements in place of the texts, which React would then look for in vain.
 * It finds those again that are all that their element holds: so words beside something else get an element.
 */
export const Text = ({children, ...props}: TextProps) =>
  Array.isArray(children)
    ? createElement(SystemText, props, ...inOwnElements(children))
    : createElement(SystemText, props, children)

const isWords = (part: ReactNode) => typeof part === 'string' || typeof part === 'number'

function inOwnElements(children: ReactNode[]) {
  const parts: ReactNode[] = []
  for (const child of Children.toArray(children)) {
    const last = parts.at(-1)
    // A sentence with a number in it stays one text.
    if (isWords(child) && isWords(last)) parts[parts.length - 1] = `${last}${child}`
    else parts.push(child)
  }
  return parts.length > 1 ? parts.map(part => (isWords(part) ? createElement('span', null, part) : part)) : parts
}
