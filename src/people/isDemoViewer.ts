import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'

/** Whether the viewer uses the demo account. App stores review the app with it, so members must not notice what it does. */
export const isDemoViewer = () => Firebase.getUserID() === Glob.get('demoAccountUserID')
