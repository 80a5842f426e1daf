/** Of a list that tells nothing when it doesn't load: nobody is told that they aren't on it. */
export async function loadedList<List>(load: (show: (list: List) => void) => Promise<void>): Promise<List> {
  const told: List[] = []
  await load(list => void told.push(list))
  const [list] = told
  if (list === undefined) throw new Error('The list did not load.')
  return list
}
