import {truncate} from '#/core/text'
import {Util} from '#/services/Util'
import type {MergeConflict} from './mergeBlocks'

/** The questions, titles and texts in a block, including those in its rows. */
const textOf = (block: unknown): string =>
  Object.entries(Object(block))
    .flatMap(([field, value]) => {
      if (typeof value === 'object') return textOf(value)
      return ['question', 'title', 'text'].includes(field) && value ? String(value) : []
    })
    .join(' ')
    .trim()

/** Quotes both versions of a text. After a long common beginning, the quotes start shortly before the difference. */
export function quotesOf({theirs, mine}: Omit<MergeConflict, 'block'>) {
  const texts = [theirs, mine].map(textOf)
  const [first = '', second = ''] = texts
  let commonLength = 0
  while (commonLength < first.length && first[commonLength] === second[commonLength]) commonLength++
  const start = commonLength > 30 && first !== second ? first.lastIndexOf(' ', commonLength - 10) + 1 : 0
  return texts.map(text => `“${start > 0 ? '…' : ''}${truncate(text.slice(start), 80)}”`)
}

/**
 * Tells the user who saved last that another user had changed the same blocks.
 * @param onShow opens the first of these blocks in the editor.
 */
export function alertConflicts(screen: string | undefined, conflicts: MergeConflict[], onShow?: () => void) {
  if (conflicts.length === 0) return
  const quotes = conflicts.map(conflict => {
    const [theirs, mine] = quotesOf(conflict)
    // Equal quotes would tell nothing: the versions differ elsewhere, such as in a URL.
    return theirs === mine ? '' : `\n\nTheirs: ${theirs}\nYours: ${mine}`
  })
  Util.alert(
    'Somebody else wrote here, too',
    `You both changed the same part of ${screen ? `"${screen}"` : 'this screen'}. Both versions are there now, one below the other.${quotes.join('')}`,
    [{text: 'OK'}, ...(onShow ? [{text: 'Show Me', onPress: onShow}] : [])],
  )
}
