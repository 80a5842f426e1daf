import type {ReactElement} from 'react'
import type {FrameProps} from '#/ui/ScreenFrame'
import {CardList} from '../CardList'

/** A card, or a piece of a card that may be long. */
export type Part = {key: string; content: ReactElement}

type Props = FrameProps & {
  parts: Part[]
  /** Cards above them. */
  top?: ReactElement
}

/** A page of cards of which only what is in view is drawn. */
export const CardPage = ({parts, ...frame}: Props) => (
  <CardList rows={parts} rowKey={keyOf} renderRow={contentOf} {...frame} />
)

const keyOf = ({key}: Part) => key
const contentOf = ({content}: Part) => content
