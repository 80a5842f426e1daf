import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'

/**
 * Whether the viewer uses the demo account, with which app stores review the app. Feeds and the app's own forms don't
 * send what this account enters, so that members never see it.
 */
export const isUsingDemoAccount = () => Firebase.getUserID() === Glob.get('demoAccountUserID')
