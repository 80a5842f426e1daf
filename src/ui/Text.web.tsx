import {Children, createElement, type ReactNode} from 'react'
import {Text as SystemText} from 'react-native'
import type {TextProps} from './Text'

/**
 * Text that browsers can translate without breaking the page. A translating browser replaces text nodes by elements of
 * its own, and React can't find these nodes any more. This is harmless for text that is the only child of its element.
 * So text with siblings gets an element of its own.
 */
export const Text = ({children, ...props}: TextProps) =>
  Array.isArray(children)
    ? createElement(SystemText, props, ...inOwnElements(children))
    : createElement(SystemText, props, children)

const isText = (part: ReactNode) => typeof part === 'string' || typeof part === 'number'

function inOwnElements(children: ReactNode[]) {
  const parts: ReactNode[] = []
  for (const child of Children.toArray(children)) {
    const last = parts.at(-1)
    // Joins neighbouring texts, such as a sentence with a number in it.
    if (isText(child) && isText(last)) parts[parts.length - 1] = `${last}${child}`
    else parts.push(child)
  }
  return parts.length > 1 ? parts.map(part => (isText(part) ? createElement('span', null, part) : part)) : parts
}
