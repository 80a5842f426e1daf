import {addUnsavedWork} from './unsavedWork'

/** Phones close apps without asking. But when the user signs out, the app warns that `description` isn't saved yet. */
export const blockUnload = (description?: string) => addUnsavedWork(description)
