/** In browsers, the form for invitations also imports long lists of e-mail addresses. */
export {InviteUsers as ImportUsers} from './InviteUsers'
