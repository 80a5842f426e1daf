import type {TextPiece} from '#/core/textParser'
import {Linked} from './LinkedText'
import {Text} from './Text'
import {TouchableLink} from './TouchableLink'

type Props = {
  pieces: TextPiece[]
  /** Also makes links of plain URLs and e-mail addresses in the text. */
  findsLinks?: boolean
}

/** Joins neighbouring texts, since a URL may continue with the value of a placeholder. */
function joined(pieces: TextPiece[]) {
  const all: TextPiece[] = []
  for (const piece of pieces) {
    const last = all.at(-1)
    if (typeof piece === 'string' && typeof last === 'string') all[all.length - 1] = last + piece
    else all.push(piece)
  }
  return all
}

/** A text with filled-in placeholders and links, to be rendered inside a `Text`. */
export const TextPieces = ({pieces, findsLinks}: Props) =>
  joined(pieces).map((piece, index) =>
    typeof piece === 'string' ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: pieces repeat and only their place tells them apart
      <Text key={index}>{findsLinks ? <Linked text={piece} /> : piece}</Text>
    ) : (
      // biome-ignore lint/suspicious/noArrayIndexKey: see above
      <TouchableLink key={index} {...piece} />
    ),
  )
