import type {ReactNode} from 'react'
import type {Block} from '#/core/blocks'

/** What a block under edit can do. It stays the same object for as long as the block stands in its list. */
export type Edit<Item extends Block = Block> = {
  open: () => void
  close: () => void
  /**
   * Changes these fields of the record as it is by then; `undefined` removes one. What follows from the old values is a
   * function of them.
   */
  change: (to: Partial<Item> | ((now: Item) => Partial<Item>)) => void
  /** Buttons for the bar above the keyboard, until the block closes. */
  showTools: (tools: ReactNode[]) => void
}

export type EditorProps<Item extends Block = Block> = {
  item: Item
  edit: Edit<Item>
  /** One block of a list is open at a time. Meanwhile the others are locked: they don't answer. */
  state: 'open' | 'closed' | 'locked'
}
