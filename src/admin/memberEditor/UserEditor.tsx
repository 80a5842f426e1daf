import {useState} from 'react'
import type {Member} from '#/core/records'
import {canManageMembers} from '#/people/canManageMembers'
import {namedGroups} from '#/people/namedGroups'
import {fetchOfferedTypes} from '#/people/offeredTypes'
import {useLastAdminWarning} from '#/people/useLastAdminWarning'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {HelpText} from '#/ui/HelpText'
import {LoadingView} from '#/ui/LoadingView'
import {useRead} from '#/ui/reading'
import {SectionHeading} from '#/ui/SectionHeading'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useWhen} from '#/ui/useWhen'
import {AccountTypeChoice} from './AccountTypeChoice'
import {Contact} from './Contact'
import {DefaultPayment} from './DefaultPayment'
import {GroupChoice} from './GroupChoice'
import {InternalNotes} from './InternalNotes'
import {MoreInfo} from './MoreInfo'
import {NotificationPermissions} from './NotificationPermissions'
import {PrivilegeChoice} from './PrivilegeChoice'
import {wholeAudience} from './privileges'
import {RemoveMember} from './RemoveMember'
import {SchoolFamily} from './SchoolFamily'
import {StaffPanel} from './StaffPanel'
import {useEditedMember} from './useEditedMember'
import {useTypedTexts} from './useTypedTexts'

async function readSetup(uid: string | undefined, isInvitation: boolean) {
  const [current, accountTypes, groups, order, {fields, fieldsArray}] = await Promise.all([
    uid ? Database.fetchUserByID(uid, isInvitation) : {},
    fetchOfferedTypes(),
    Database.getAllUserGroups(),
    Database.getAllUserGroupsDisplayOrder(),
    Database.fetchUserAccountFields(),
  ])
  return {
    current,
    accountTypes,
    groups: namedGroups(groups, order),
    whole: wholeAudience(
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
   * Called when a removal starts, with its promise; without a promise if the member turns out to be removed already.
   */
  onUserDeleted?: (uid: string, removal?: Promise<unknown>) => void
  isFromChat?: boolean
  isInvitation?: boolean
  /** Stores nothing: `onUserUpdated` receives the values for the new invitations. */
  isNewInvitation?: boolean
  disableEditing?: boolean
}

/** Everything that an admin can change about a member or an invitation. The screen around it must scroll. */
export function UserEditor<User extends Member>(props: Props<User>) {
  const {user, isInvitation, isNewInvitation, onUserDeleted = () => {}} = props
  const uid = isNewInvitation ? undefined : user.uid
  const setup = useRead(() => readSetup(uid, Boolean(isInvitation)), [uid, isInvitation])
  const isGone = setup.value?.current === null
  useWhen(isGone, () => uid && onUserDeleted(uid))

  if (!setup.value) return <LoadingView wait={setup} />
  const {current, ...app} = setup.value
  if (!current) {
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
  // `user` may be outdated. If the last group or privilege was removed, `current` lacks the whole field, so the old
  // value must not be kept.
  const newest = Object.assign({}, user, uid && {groups: undefined, privileges: undefined}, current)
  return <Form {...props} user={newest} app={app} onGone={() => void setup.refetchSilently()} />
}

type FormProps<User> = Props<User> & {
  app: Omit<Awaited<ReturnType<typeof readSetup>>, 'current'>
  onGone: () => void
}

function Form<User extends Member>({
  user: given,
  app,
  onUserUpdated = () => {},
  onUserDeleted = () => {},
  onGone,
  isFromChat = false,
  isInvitation = false,
  isNewInvitation = false,
  disableEditing = false,
}: FormProps<User>) {
  const {user, edit} = useEditedMember(given, {isInvitation, isStored: !isNewInvitation, onUserUpdated, onGone})
  const {field, isUnsaved} = useTypedTexts(user)
  const [isEditable, setIsEditable] = useState(!disableEditing && canManageMembers())
  const leave = useAskBeforeLeaving(isUnsaved)
  const lastWarning = useLastAdminWarning(user.uid)

  const {accountTypes, groups, whole, asksForPhone, questions} = app
  const {commerceEnabled, commerceBillingEnabled, granularSecurityEnabled} = Rex.getConfig() ?? {}
  const seesPayments =
    commerceEnabled && commerceBillingEnabled && Rex.getSessionMemory('adminPrivileges')?.includes('Commerce')
  const edited = {user, edit, isEditable}

  return (
    <>
      {isNewInvitation ? null : <Contact {...edited} {...{field, asksForPhone, isInvitation, isFromChat}} />}
      <MoreInfo user={user} questions={questions} />
      {user.wfIDs?.wfUserID ? <SchoolFamily wfUserID={user.wfIDs.wfUserID} /> : null}
      {seesPayments && user.uid && user.commerce?.stripeCustomerID ? <DefaultPayment userID={user.uid} /> : null}

      {accountTypes.length > 0 ? (
        <AccountTypeChoice {...edited} {...{isInvitation, isNewInvitation, accountTypes}} />
      ) : null}
      <SectionHeading isOptional={isNewInvitation}>Groups</SectionHeading>
      <GroupChoice {...edited} groups={groups} />
      <SectionHeading isOptional={isNewInvitation}>Administrative Superpowers</SectionHeading>
      <PrivilegeChoice {...edited} lastWarning={lastWarning} />
      {granularSecurityEnabled && isEditable ? (
        <NotificationPermissions
          {...edited}
          whole={whole}
          accountTypes={accountTypes.map(({key, title}) => ({key, name: title || key}))}
          groups={groups}
        />
      ) : null}
      {canManageMembers() ? (
        <InternalNotes {...edited} field={field('internalAdminNote')} isNewInvitation={isNewInvitation} />
      ) : null}

      {isNewInvitation || !isEditable ? null : (
        <RemoveMember
          {...{user, isInvitation, lastWarning, onUserDeleted, leave}}
          onRefused={() => onUserUpdated(user)}
        />
      )}
      {!isNewInvitation && Database.userIsSuperAdmin() ? (
        <StaffPanel {...edited} allowEditing={() => setIsEditable(true)} />
      ) : null}
    </>
  )
}
