const descriptions = new Map<object, string>()

/**
 * Registers work that would be lost if the program ended now, until the returned function is called. The user is shown
 * `description`.
 */
export function addUnsavedWork(description = 'a change that is still being saved') {
  const key = {}
  descriptions.set(key, description)
  return () => void descriptions.delete(key)
}

export const unsavedWork = () => [...new Set(descriptions.values())]
