import {beginWork} from './unfinished'

/** Phones close apps without asking. But when the user signs out, the app warns that `what` isn't saved yet. */
export const askBeforeClosing = (what?: string) => beginWork(what)
