import type {TextPiece} from '#/core/textParser'
import {Text} from './Text'
import {TouchableLink} from './TouchableLink'

/** A filled-in text with its links, to stand inside a `Text`. */
export const TextPieces = ({pieces}: {pieces: TextPiece[]}) =>
  pieces.map((piece, place) =>
    typeof piece === 'string' ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: pieces repeat and only their place tells them apart
      <Text key={place}>{piece}</Text>
    ) : (
      // biome-ignore lint/suspicious/noArrayIndexKey: see above
      <TouchableLink key={place} {...piece} />
    ),
  )
