/** 0, 1, … up to but without `n`. */
export const range = (n: number) => Array.from({length: n}, (_, index) => index)

export const insert = <Item>(list: Item[], index: number, item: Item) => [
  ...list.slice(0, index),
  item,
  ...list.slice(index),
]

/** Starts with every item at once; one failure fails all. */
export const asyncMap = <Item, Result>(list: Item[], change: (item: Item, index: number) => Result | Promise<Result>) =>
  Promise.all(list.map(async (item, index) => change(item, index)))
