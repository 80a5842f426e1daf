import {Fragment} from 'react'
import type {TextPiece} from '#/core/textParser'
import {TouchableLink} from './TouchableLink'

/** A filled-in text with its links, to stand inside a `Text`. */
export const TextPieces = ({pieces}: {pieces: TextPiece[]}) =>
  pieces.map((piece, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: pieces repeat and only their place tells them apart
    <Fragment key={place}>{typeof piece === 'string' ? piece : <TouchableLink {...piece} />}</Fragment>
  ))
