import type {ReactNode} from 'react'
import type {Block} from '#/core/blocks'

type Change<Item extends Block> = Partial<Item> | ((current: Item) => Partial<Item>)

/** Applies a change to a block. */
export const applyChange = <Item extends Block>(current: Item, change: Change<Item>): Item => ({
  ...current,
  ...(typeof change === 'function' ? change(current) : change),
})

/** Callbacks for a block that is being edited. The object is stable as long as the block is in its list. */
export type EditActions<Item extends Block = Block> = {
  open: () => void
  close: () => void
  /**
   * Changes these fields of the block; `undefined` removes a field. A change that depends on old values is passed as a
   * function of the latest block.
   */
  change: (change: Change<Item>) => void
  /** Shows buttons in the bar above the keyboard until the block closes. */
  showTools: (tools: ReactNode[]) => void
}

export type EditorProps<Item extends Block = Block> = {
  item: Item
  edit: EditActions<Item>
  /** Only one block of a list can be open. Meanwhile, the others are locked and don't react to taps. */
  state: 'open' | 'closed' | 'locked'
}
