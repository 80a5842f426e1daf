import {useCallback, useState} from 'react'

/** Things that are on until they are toggled again. */
export function useToggles<Item>() {
  const [items, setItems] = useState<ReadonlySet<Item>>(new Set())
  const toggle = useCallback(
    (item: Item) =>
      setItems(before => {
        const next = new Set(before)
        if (!next.delete(item)) next.add(item)
        return next
      }),
    [],
  )
  return [items, toggle, setItems] as const
}
