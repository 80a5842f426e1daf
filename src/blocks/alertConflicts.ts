import {truncate} from '#/core/text'
import {Util} from '#/services/Util'
import type {MergeConflict} from './mergeBlocks'

/** All texts in a block, including those in its rows. */
const wordsOf = (block: unknown): string =>
  Object.entries(Object(block))
    .flatMap(([field, value]) => {
      if (typeof value === 'object') return wordsOf(value)
      return ['question', 'title', 'text'].includes(field) && value ? String(value) : []
    })
    .join(' ')
    .trim()

/** Quotes both versions of a text, starting shortly before the first difference. */
export function quotesOf({theirs, mine}: Omit<MergeConflict, 'block'>) {
  const texts = [theirs, mine].map(wordsOf)
  const [one = '', other = ''] = texts
  let same = 0
  while (same < one.length && one[same] === other[same]) same++
  const begins = same > 30 && one !== other ? one.lastIndexOf(' ', same - 10) + 1 : 0
  return texts.map(text => `“${begins > 0 ? '…' : ''}${truncate(text.slice(begins), 80)}”`)
}

/**
 * Tells the user who saved last that another user had changed the same blocks.
 * @param show opens the first of these blocks.
 */
export function alertConflicts(screen: string | undefined, conflicts: MergeConflict[], show?: () => void) {
  if (conflicts.length === 0) return
  const quotes = conflicts.map(conflict => {
    const [theirs, mine] = quotesOf(conflict)
    return `\n\nTheirs: ${theirs}\nYours: ${mine}`
  })
  Util.alert(
    'Somebody else wrote here, too',
    `You both changed the same part of ${screen ? `"${screen}"` : 'this screen'}. Both versions are there now, one below the other.${quotes.join('')}`,
    [{text: 'OK'}, ...(show ? [{text: 'Show Me', onPress: show}] : [])],
  )
}
