const descriptions = new Map<object, string>()

/**
 * Registers work that would be lost if the program ended now. The returned function removes it again. Before signing
 * out, the user is warned with the `description`: "You would lose …".
 */
export function addUnsavedWork(description = 'a change that is still being saved') {
  const key = {}
  descriptions.set(key, description)
  return () => void descriptions.delete(key)
}

export const unsavedWork = () => [...new Set(descriptions.values())]
