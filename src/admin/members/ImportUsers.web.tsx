/** A browser has room for long lists of addresses. */
export {InviteUsers as ImportUsers} from './InviteUsers'
