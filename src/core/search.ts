import {normalizeForSearch} from './text'

/**
 * Finds items whose field contains every word of the phrase. Fields that begin with the phrase come first, then those
 * that contain it, then the others.
 */
export function searchItems<Field extends string, Item extends {[Key in Field]?: string | null}>(
  items: readonly Item[],
  phrase: string | null | undefined,
  field: Field,
) {
  const query = normalizeForSearch(phrase ?? '')
  const words = query.split(' ')
  const score = (text: string) => (text.startsWith(query) ? 2 : text.includes(query) ? 1 : 0)
  return items
    .map(item => ({item, text: normalizeForSearch(item[field] ?? '')}))
    .filter(({text}) => text && words.every(word => text.includes(word)))
    .sort((a, b) => score(b.text) - score(a.text))
    .map(({item}) => item)
}
