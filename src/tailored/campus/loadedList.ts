/**
 * Loads a list in which members are looked up. Rejects if it couldn't be loaded, or members would be told by mistake
 * that they aren't on it.
 */
export async function loadedList<List extends object>(
  load: (show: (list: List) => void) => Promise<void>,
): Promise<List> {
  const received: List[] = []
  await load(list => void received.push(list))
  const [list] = received
  if (!list) throw new Error('The list did not load.')
  return list
}
