import {normalizeForSearch} from './text'

/**
 * Finds items whose field contains every word of the query. Fields that begin with the query come first, then those
 * that contain it, then the others.
 */
export function searchItems<Field extends string, Item extends {[Key in Field]?: string | null}>(
  items: readonly Item[],
  query: string | null | undefined,
  field: Field,
) {
  const normalizedQuery = normalizeForSearch(query ?? '')
  const words = normalizedQuery.split(' ')
  const score = (text: string) => (text.startsWith(normalizedQuery) ? 2 : text.includes(normalizedQuery) ? 1 : 0)
  return items
    .map(item => ({item, text: normalizeForSearch(item[field] ?? '')}))
    .filter(({text}) => text && words.every(word => text.includes(word)))
    .sort((a, b) => score(b.text) - score(a.text))
    .map(({item}) => item)
}
