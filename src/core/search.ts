import {plainLetters} from './text'

/** Records whose field holds every word, best first: beginning with the phrase, holding it whole, the others. */
export function searchItems<Field extends string, Item extends {[Key in Field]?: string | null}>(
  items: readonly Item[],
  phrase: string | null | undefined,
  field: Field,
) {
  const wanted = plainLetters(phrase ?? '')
  const words = wanted.split(' ')
  const score = (text: string) => (text.startsWith(wanted) ? 2 : text.includes(wanted) ? 1 : 0)
  return items
    .map(item => ({item, text: plainLetters(item[field] ?? '')}))
    .filter(({text}) => text && words.every(word => text.includes(word)))
    .sort((a, b) => score(b.text) - score(a.text))
    .map(({item}) => item)
}
