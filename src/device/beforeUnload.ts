import {addUnsavedWork} from './unsavedWork'

/** Phones close apps without asking. But the app warns before the user signs out, and names the unsaved work. */
export const blockUnload = (description?: string) => addUnsavedWork(description)
