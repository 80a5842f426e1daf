import {beginWork} from './unfinished'

/** Phones close apps without asking. But signing out warns that `what` is unfinished. */
export const askBeforeClosing = (what?: string) => beginWork(what)
