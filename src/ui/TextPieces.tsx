import type {TextPiece} from '#/core/textParser'
import {InlineLinkedText} from './LinkedText'
import {Text} from './Text'
import {TouchableLink} from './TouchableLink'

type Props = {
  pieces: TextPiece[]
  /** Also makes links of plain URLs and e-mail addresses in the text. */
  findsLinks?: boolean
}

/** Joins neighbouring texts, so that a URL with a placeholder becomes one link: "https://example.org/{{Page}}". */
function joinTexts(pieces: TextPiece[]) {
  const result: TextPiece[] = []
  for (const piece of pieces) {
    const last = result.at(-1)
    if (typeof piece === 'string' && typeof last === 'string') result[result.length - 1] = last + piece
    else result.push(piece)
  }
  return result
}

/** A text with filled-in placeholders and links, to be rendered inside a `Text`. */
export const TextPieces = ({pieces, findsLinks}: Props) =>
  joinTexts(pieces).map((piece, index) =>
    typeof piece === 'string' ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: pieces may repeat, and only their position distinguishes them
      <Text key={index}>{findsLinks ? <InlineLinkedText text={piece} /> : piece}</Text>
    ) : (
      // biome-ignore lint/suspicious/noArrayIndexKey: see above
      <TouchableLink key={index} {...piece} />
    ),
  )
