import {truncate} from '#/core/text'
import {Util} from '#/services/Util'
import type {Dispute} from './joinBlocks'

/** All that is written in a block, also in its rows. */
const wordsOf = (block: unknown): string =>
  Object.entries(Object(block))
    .flatMap(([field, value]) => {
      if (typeof value === 'object') return wordsOf(value)
      return ['question', 'title', 'text'].includes(field) && value ? String(value) : []
    })
    .join(' ')
    .trim()

/** Both versions of a text, from shortly before the place where they begin to differ. */
export function quotesOf({theirs, mine}: Omit<Dispute, 'block'>) {
  const texts = [theirs, mine].map(wordsOf)
  const [one = '', other = ''] = texts
  let same = 0
  while (same < one.length && one[same] === other[same]) same++
  const begins = same > 30 && one !== other ? one.lastIndexOf(' ', same - 10) + 1 : 0
  return texts.map(text => `“${begins > 0 ? '…' : ''}${truncate(text.slice(begins), 80)}”`)
}

/**
 * Tells whoever has stored a screen last that somebody else had changed the same blocks.
 * @param show takes them there.
 */
export function tellOfBoth(screen: string | undefined, disputes: Dispute[], show?: () => void) {
  if (disputes.length === 0) return
  const quotes = disputes.map(dispute => {
    const [theirs, mine] = quotesOf(dispute)
    return `\n\nTheirs: ${theirs}\nYours: ${mine}`
  })
  Util.alert(
    'Somebody else wrote here, too',
    `You both changed the same part of ${screen ? `"${screen}"` : 'this screen'}. Both versions are there now, one below the other.${quotes.join('')}`,
    [{text: 'OK'}, ...(show ? [{text: 'Show Me', onPress: show}] : [])],
  )
}
