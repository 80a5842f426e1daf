/** In browsers, members are imported with the form for invitations, which accepts long lists of e-mail addresses. */
export {InviteUsers as ImportUsers} from './InviteUsers'
