/**
 * Loads a list that people are looked up in. Rejects where it didn't load, so that nobody is told by mistake that they
 * aren't on it.
 */
export async function loadedList<List extends object>(
  load: (show: (list: List) => void) => Promise<void>,
): Promise<List> {
  const told: List[] = []
  await load(list => void told.push(list))
  const [list] = told
  if (!list) throw new Error('The list did not load.')
  return list
}
