import type {ReactNode} from 'react'
import type {Block} from '#/core/blocks'

type Change<Item extends Block> = Partial<Item> | ((now: Item) => Partial<Item>)

/** The record with a change made to it. */
export const changed = <Item extends Block>(now: Item, to: Change<Item>): Item => ({
  ...now,
  ...(typeof to === 'function' ? to(now) : to),
})

/** What a block under edit can do. It stays the same object for as long as the block stands in its list. */
export type Edit<Item extends Block = Block> = {
  open: () => void
  close: () => void
  /**
   * Changes these fields of the newest record; `undefined` removes one. A change that depends on old values is given as
   * a function of them.
   */
  change: (to: Change<Item>) => void
  /** Buttons for the bar above the keyboard, until the block closes. */
  showTools: (tools: ReactNode[]) => void
}

export type EditorProps<Item extends Block = Block> = {
  item: Item
  edit: Edit<Item>
  /** One block of a list is open at a time. Meanwhile the others are locked: they don't answer. */
  state: 'open' | 'closed' | 'locked'
}
