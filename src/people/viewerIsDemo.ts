import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'

/** Whether this is the account with which stores review the app: members must see nothing of what it does. */
export const viewerIsDemo = () => Firebase.getUserID() === Glob.get('demoAccountUserID')
