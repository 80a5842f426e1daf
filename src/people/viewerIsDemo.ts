import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'

/** Whoever tries the app in a store's review: others must see nothing of what they do. */
export const viewerIsDemo = () => Firebase.getUserID() === Glob.get('demoAccountUserID')
