import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'

/**
 * Whether the viewer uses the demo account, with which app stores review the app. Members must not notice what it does.
 */
export const viewerIsDemo = () => Firebase.getUserID() === Glob.get('demoAccountUserID')
