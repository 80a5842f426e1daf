import {addUnsavedWork} from './unsavedWork'

/**
 * Adds unsaved work to the warning that users see before they sign out. The returned function removes it again. Closing
 * the app can't be blocked here: phones close apps without asking.
 */
export const blockUnload = (description?: string) => addUnsavedWork(description)
