/**
 * Loads one of the campus's lists of people, such as those who are vaccinated. Rejects if the list can't be loaded:
 * with an empty list, members would be told by mistake that they aren't on it.
 * @param load resolves without having called `onList` if the list can't be loaded.
 */
export async function loadList<List extends object>(
  load: (onList: (list: List) => void) => Promise<void>,
): Promise<List> {
  const lists: List[] = []
  await load(list => void lists.push(list))
  const [list] = lists
  if (!list) throw new Error('The list did not load.')
  return list
}
