import {addUnsavedWork} from './unsavedWork'

/** Phones close apps without asking. But when the user signs out, the app warns that `what` isn't saved yet. */
export const blockUnload = (what?: string) => addUnsavedWork(what)
