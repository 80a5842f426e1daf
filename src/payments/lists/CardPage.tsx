import type {ReactElement} from 'react'
import type {FrameProps} from '#/ui/ScreenFrame'
import {CardListScreen} from '../CardListScreen'

/** A card, or a piece of a long card. */
export type CardPart = {key: string; content: ReactElement}

type Props = FrameProps & {
  parts: CardPart[]
  /** Cards above the parts. */
  top?: ReactElement
}

/** A screen of cards. Only the visible parts are rendered. */
export const CardPage = ({parts, ...frame}: Props) => (
  <CardListScreen rows={parts} rowKey={keyOf} renderRow={contentOf} {...frame} />
)

const keyOf = ({key}: CardPart) => key
const contentOf = ({content}: CardPart) => content
