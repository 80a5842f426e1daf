import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'

/**
 * Whether the user is signed in with the demo account, which the reviewers of the app stores use. Feeds, and forms that
 * admins have made, don't send what this account enters, so that members never see it.
 */
export const isAppStoreReviewer = () => Firebase.getUserID() === Glob.get('demoAccountUserID')
