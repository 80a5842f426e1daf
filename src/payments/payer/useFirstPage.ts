import {useRef} from 'react'
import {useRead} from '#/ui/reading'

/** Reads the first entries of a list, and all of them when asked. */
export function useFirstPage<Entry>(size: number, read: (limit: number | null) => Promise<Entry[]>) {
  const limit = useRef<number | null>(size)
  // biome-ignore lint/correctness/useExhaustiveDependencies: as long as it is shown, it is the same list.
  const page = useRead(async () => {
    const asked = limit.current
    return {entries: await read(asked), isWhole: asked === null}
  }, [])
  return {
    ...page,
    entries: page.value?.entries ?? [],
    isWhole: page.value?.isWhole ?? false,
    readAll() {
      limit.current = null
      return page.again()
    },
  }
}
