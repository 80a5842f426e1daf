import {addUnsavedWork} from './unsavedWork'

/**
 * Lists unsaved work for the app's own warning before the user signs out, until the returned function is called.
 * Closing the app can't be blocked here: phones close apps without asking.
 */
export const blockUnload = (description?: string) => addUnsavedWork(description)
