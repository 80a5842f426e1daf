/** The numbers from 0 to `n - 1`. */
export const range = (n: number) => Array.from({length: n}, (_, index) => index)

export const insert = <Item>(list: Item[], index: number, item: Item) => [
  ...list.slice(0, index),
  item,
  ...list.slice(index),
]

/** Processes all items in parallel. Rejects if one of them fails. */
export const asyncMap = <Item, Result>(
  list: Item[],
  callback: (item: Item, index: number) => Result | Promise<Result>,
) => Promise.all(list.map(async (item, index) => callback(item, index)))
