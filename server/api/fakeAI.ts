import type {Json} from '../records.ts'
import {accordion, contactButtonsFrom, heading, list, text} from './screens.ts'

// A fake AI with fixed rules: the same prompt always gives the same result.

const capitalize = (words: string) => words.charAt(0).toUpperCase() + words.slice(1)
const tidy = (words: string) => capitalize(words.replace(/\s+/g, ' ').trim())

const greeting = /^(hi|hey|hello|dear)\b[^,.!\n]{0,40}[,.!\n]\s*/i
const danglingWord = /\s+(a|an|the|and|or|to|of|for|in|on|at|by|with|from|our|your|is|are|will|because|when|if|that)$/i

/** A title from the first meaningful words of a text, at most five. */
function titleFor(body: string) {
  const [sentence = ''] = tidy(body.trim().replace(greeting, '')).split(/[.!?;](?:\s|$)/)
  let title = sentence.split(' ').slice(0, 5).join(' ')
  while (danglingWord.test(title)) title = title.replace(danglingWord, '')
  return title.replace(/[:,–—-]+$/, '')
}

const bodyFor = (title: string) => `A short note from us: ${tidy(title).replace(/[.!?]+$/, '')}. Thank you!`

/** Replies to a prompt of the app: with a title, with a message, or else with the prompt's own text, tidied up. */
export function answerTo(prompt: string) {
  const [, requestedPart, source = prompt] =
    /\b(title|body)\b[^:]{0,60}\bfollowing (?:body|title):(.*)/is.exec(prompt) ?? []
  if (requestedPart?.toLowerCase() === 'title') return titleFor(source)
  if (requestedPart) return bodyFor(source)
  return tidy(source)
}

type Message = {role?: Json; content?: Json}

const blockTypes: Record<string, RegExp> = {
  button: /^button_/,
  image: /^image$/,
  video: /^video$/,
  list: /_list$/,
  line: /^horizontal_line$/,
  heading: /^text_header$/,
  text: /^text$/,
}

/** The type of a block. Bullet lists are stored as texts, but people call them lists. */
const typeOf = ({type, bulletPoints}: {[field: string]: Json}) => (bulletPoints ? 'bullet_list' : String(type))

/** Creates the blocks of a screen, or changes the previous ones, as the last message of the conversation asks. */
export function screenFor(messages: Message[]) {
  const contentOf = (message?: Message) => (typeof message?.content === 'string' ? message.content : '')
  const previousReply = messages.at(-2)
  const blocks = previousReply?.role === 'assistant' ? blocksIn(contentOf(previousReply)) : []
  const prompt = contentOf(messages.at(-1))
    .slice(0, 5000)
    .replace(/^Here.s the screen I would like you to create:\s*/, '')
    .trim()
  if (blocks.length === 0) return newBlocks(prompt)

  const [, removed = ''] =
    /\b(?:remove|delete|drop)\b.*?\b(button|image|video|list|line|heading|text)s?\b/i.exec(prompt) ?? []
  const removedType = blockTypes[removed.toLowerCase()]
  if (removedType) return blocks.filter(block => !removedType.test(typeOf(block)))

  const [, title] = /\b(?:call it|rename it to|change the (?:title|heading) to)\s+["“]?([^"”\n]+)/i.exec(prompt) ?? []
  const firstHeading = blocks.findIndex(({type}) => type === 'text_header')
  if (title && firstHeading >= 0) return blocks.with(firstHeading, {...blocks[firstHeading], text: tidy(title)})

  const buttons = contactButtonsFrom(prompt)
  return [...blocks, ...(buttons.length > 0 ? buttons : newBlocks(prompt.replace(/^(please )?add\b/i, '')))]
}

function blocksIn(content: string): {[field: string]: Json}[] {
  try {
    const blocks = JSON.parse(content)
    return Array.isArray(blocks) ? blocks.filter(block => typeof block === 'object' && block !== null) : []
  } catch {
    return []
  }
}

/** Matches "a sign-up button" and "a button to call the office". */
const namedButton = /\b(?:an?|the)\s+([\w’'-]+(?: [\w’'-]+){0,2})\s+button\b|\bbutton\s+to\s+([^,.\n]+)/i
/** Matches the text that a screen is to show, as in "a note that the lake trip is on Monday". */
const statement =
  /\b(?:note|notice|reminder|message|sentence|paragraph|text|line)\s+(?:that|saying)\s+["“]?([^"”.\n]+?)(?:["”.\n]|,? with | and [^,.\n]*\bbutton|$)/i

function newBlocks(prompt: string): Json[] {
  const [, about] =
    /\b(?:about|called|titled|for)\s+["“]?([^"”:,.\n]+?)(?:["”:,.\n]| with | including | and [^,.\n]*\bbutton|$)/i.exec(
      prompt,
    ) ?? []
  const [, stated] = statement.exec(prompt) ?? []
  const subject = about ? tidy(about) : titleFor(stated ?? prompt)
  const [, enumeration = ''] = /\b(?:with|including)\s+([^.\n]+)/i.exec(prompt) ?? []
  const bulletPoints = prompt.split('\n').flatMap(line => /^\s*[-*•]\s*(.+)/.exec(line)?.[1] ?? [])
  const parts = bulletPoints.length > 0 ? bulletPoints : enumeration.split(/,|\band\b/)
  const items = parts
    .map(tidy)
    .filter(item => item && contactButtonsFrom(item).length === 0 && !/\bbutton\b/i.test(item))
  const [, nameBeforeButton, nameAfterButton] = namedButton.exec(prompt) ?? []
  const buttonName = nameBeforeButton ?? nameAfterButton
  const buttons = [
    ...contactButtonsFrom(prompt),
    // The admin fills in the link.
    ...(buttonName ? [{type: 'button_web', title: tidy(buttonName.replaceAll('-', ' ')), url: ''}] : []),
  ]

  return [
    heading(subject),
    text(stated ? `${tidy(stated)}.` : 'Here is what you need to know.'),
    ...(/\bfaq\b|\bfrequently asked\b/i.test(prompt)
      ? [accordion((items.length > 0 ? items : ['Your first question']).map(item => [item, 'Write the answer here.']))]
      : items.length > 0
        ? [list(...items)]
        : []),
    ...buttons,
  ]
}
