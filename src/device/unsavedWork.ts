const works = new Map<object, string>()

/**
 * Registers work that would be lost if the program ended now, until the returned function is called. `what` is shown to
 * the user.
 */
export function addUnsavedWork(what = 'a change that is still being saved') {
  const work = {}
  works.set(work, what)
  return () => void works.delete(work)
}

export const unsavedWork = () => [...new Set(works.values())]
