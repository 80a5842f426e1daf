import {useCallback, useState} from 'react'

/** A set of items. Toggling an item adds or removes it. */
export function useToggles<Item>() {
  const [items, setItems] = useState<ReadonlySet<Item>>(new Set())
  const toggle = useCallback(
    (item: Item) =>
      setItems(previous => {
        const next = new Set(previous)
        if (!next.delete(item)) next.add(item)
        return next
      }),
    [],
  )
  return [items, toggle, setItems] as const
}
