import {useState} from 'react'
import type {Member} from '#/core/records'
import {canManageMembers} from '#/people/canManageMembers'
import {namedGroups} from '#/people/namedGroups'
import {fetchOfferedTypes} from '#/people/offeredTypes'
import {useLastAdminWarning} from '#/people/useLastAdminWarning'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {HelpText} from '#/ui/HelpText'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {useRead} from '#/ui/reading'
import {SectionHeading} from '#/ui/SectionHeading'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useWhen} from '#/ui/useWhen'
import {AccountTypeChoice} from './AccountTypeChoice'
import {Contact} from './Contact'
import {DefaultPaymentMethod} from './DefaultPaymentMethod'
import {GroupChoice} from './GroupChoice'
import {InternalNotes} from './InternalNotes'
import {MoreInfo} from './MoreInfo'
import {NotificationPermissions} from './NotificationPermissions'
import {PrivilegeChoice} from './PrivilegeChoice'
import {fullAudience} from './privileges'
import {RemoveMember} from './RemoveMember'
import {SchoolFamily} from './SchoolFamily'
import {StaffPanel} from './StaffPanel'
import {useEditedMember} from './useEditedMember'
import {useEditedTexts} from './useEditedTexts'

async function readSetup(uid: string | undefined, isInvitation: boolean) {
  const [latestUser, accountTypes, groups, order, {fields, fieldsArray}] = await Promise.all([
    uid ? Database.fetchUserByID(uid, isInvitation) : {},
    fetchOfferedTypes(),
    Database.getAllUserGroups(),
    Database.getAllUserGroupsDisplayOrder(),
    Database.fetchUserAccountFields(),
  ])
  return {
    latestUser,
    accountTypes,
    groups: namedGroups(groups, order),
    // The initial limit when somebody restricts whom an admin may notify: all account types and groups.
    fullAudience: fullAudience(
      accountTypes.map(({key}) => key),
      Object.keys(groups ?? {}),
    ),
    asksForPhone: Boolean(fields.phoneNumber),
    questions: fieldsArray.filter(({key}) => key !== 'phoneNumber'),
  }
}

type Props<User> = {
  /** A member, an invitation, or the initial values of new invitations. Later changes of this prop are ignored. */
  user: User
  /** Called with the whole record after every change. */
  onUserUpdated?: (user: User) => void
  /**
   * Called when a removal starts, with its promise. If somebody else has already removed the member, it is called
   * without a promise.
   */
  onUserDeleted?: (uid: string, removal?: Promise<unknown>) => void
  /** The editor was opened from a chat with this member, so it has no button for opening that chat. */
  isFromChat?: boolean
  isInvitation?: boolean
  /** The editor only collects values for new invitations. It stores nothing, and passes them to `onUserUpdated`. */
  isNewInvitation?: boolean
  disableEditing?: boolean
}

/** Everything that an admin can change about a member or an invitation. The screen around it must scroll. */
export function UserEditor<User extends Member>(props: Props<User>) {
  const {user, isInvitation, isNewInvitation, onUserDeleted = () => {}} = props
  const uid = isNewInvitation ? undefined : user.uid
  const setup = useRead(() => readSetup(uid, Boolean(isInvitation)), [uid, isInvitation])
  const isGone = setup.value?.latestUser === null
  useWhen(isGone, () => uid && onUserDeleted(uid))

  if (!setup.value) return <LoadingOrErrorView wait={setup} />
  const {latestUser, ...appData} = setup.value
  if (!latestUser) {
    return (
      <HelpText
        style={{marginTop: 30}}
        text={
          isInvitation
            ? 'This invitation was used or revoked in the meantime.'
            : 'This member was removed from the app in the meantime.'
        }
      />
    )
  }
  // `user` may be outdated, so the fields of the latest record replace its fields. A record without any group or
  // privilege lacks the field `groups` or `privileges`, so both fields are cleared first.
  const mergedUser = Object.assign({}, user, uid && {groups: undefined, privileges: undefined}, latestUser)
  return <Form {...props} user={mergedUser} appData={appData} onGone={() => void setup.refetchSilently()} />
}

type FormProps<User> = Props<User> & {
  appData: Omit<Awaited<ReturnType<typeof readSetup>>, 'latestUser'>
  onGone: () => void
}

function Form<User extends Member>({
  user: initialUser,
  appData,
  onUserUpdated = () => {},
  onUserDeleted = () => {},
  onGone,
  isFromChat = false,
  isInvitation = false,
  isNewInvitation = false,
  disableEditing = false,
}: FormProps<User>) {
  const {user, edit} = useEditedMember(initialUser, {isInvitation, isStored: !isNewInvitation, onUserUpdated, onGone})
  const {field, isUnsaved} = useEditedTexts(user)
  const [isEditable, setIsEditable] = useState(!disableEditing && canManageMembers())
  const onLeave = useAskBeforeLeaving(isUnsaved)
  const lastAdminWarning = useLastAdminWarning(user.uid)

  const {accountTypes, groups, fullAudience, asksForPhone, questions} = appData
  const {commerceEnabled, commerceBillingEnabled, granularSecurityEnabled} = Rex.getConfig() ?? {}
  const seesPayments =
    commerceEnabled && commerceBillingEnabled && Rex.getSessionMemory('adminPrivileges')?.includes('Commerce')
  const editing = {user, edit, isEditable}

  return (
    <>
      {isNewInvitation ? null : <Contact {...editing} {...{field, asksForPhone, isInvitation, isFromChat}} />}
      <MoreInfo user={user} questions={questions} />
      {user.wfIDs?.wfUserID ? <SchoolFamily wfUserID={user.wfIDs.wfUserID} /> : null}
      {seesPayments && user.uid && user.commerce?.stripeCustomerID ? <DefaultPaymentMethod userID={user.uid} /> : null}

      {accountTypes.length > 0 ? (
        <AccountTypeChoice {...editing} {...{isInvitation, isNewInvitation, accountTypes}} />
      ) : null}
      <SectionHeading isOptional={isNewInvitation}>Groups</SectionHeading>
      <GroupChoice {...editing} groups={groups} />
      <SectionHeading isOptional={isNewInvitation}>Administrative Superpowers</SectionHeading>
      <PrivilegeChoice {...editing} lastAdminWarning={lastAdminWarning} />
      {granularSecurityEnabled && isEditable ? (
        <NotificationPermissions
          {...editing}
          fullAudience={fullAudience}
          accountTypes={accountTypes.map(({key, title}) => ({key, name: title || key}))}
          groups={groups}
        />
      ) : null}
      {canManageMembers() ? (
        <InternalNotes {...editing} field={field('internalAdminNote')} isNewInvitation={isNewInvitation} />
      ) : null}

      {isNewInvitation || !isEditable ? null : (
        <RemoveMember
          {...{user, isInvitation, lastAdminWarning, onUserDeleted, onLeave}}
          onRefused={() => onUserUpdated(user)}
        />
      )}
      {!isNewInvitation && Database.userIsSuperAdmin() ? (
        <StaffPanel {...editing} onAllowEditing={() => setIsEditable(true)} />
      ) : null}
    </>
  )
}
