import {Children, createElement, type ReactNode} from 'react'
import {StyleSheet, Text as SystemText} from 'react-native'
import type {TextProps} from './Text'

/**
 * When a browser translates a page, it replaces texts by elements of its own, and React fails to find them. Texts that
 * are all that their element holds can be found: so a text beside other children gets an element.
 */
export const Text = ({children, style, ...rest}: TextProps) => {
  const props = {...rest, style: breaking(style)}
  return Array.isArray(children)
    ? createElement(SystemText, props, ...inOwnElements(children))
    : createElement(SystemText, props, children)
}

/** As on a phone, a text that takes the room it gets breaks a long word before it pushes out what stands beside it. */
function breaking(style: TextProps['style']): TextProps['style'] {
  const {flex, flexShrink} = StyleSheet.flatten(style) ?? {}
  return flex || flexShrink ? [{minWidth: 0}, style] : style
}

const isWords = (part: ReactNode) => typeof part === 'string' || typeof part === 'number'

function inOwnElements(children: ReactNode[]) {
  const parts: ReactNode[] = []
  for (const child of Children.toArray(children)) {
    const last = parts.at(-1)
    // Joins neighbouring texts, such as a sentence with a number in it.
    if (isWords(child) && isWords(last)) parts[parts.length - 1] = `${last}${child}`
    else parts.push(child)
  }
  return parts.length > 1 ? parts.map(part => (isWords(part) ? createElement('span', null, part) : part)) : parts
}
