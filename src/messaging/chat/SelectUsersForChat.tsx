import {useCallback} from 'react'
import type {ListedMember} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {UserList} from '#/people/memberList/UserList'

/** Lists the people with whom the member may start a chat. */
export function SelectUsersForChat({navigation, route}: ScreenProps<'selectUsersForChat'>) {
  // Missing for admins who manage members. They may write to everybody, and see more of each member.
  const permissions = route?.params?.chatPermissions
  const isRestricted = Boolean(permissions)

  const openChat = useCallback(
    ({user}: {user: ListedMember}) => navigation.push('notificationDetails', {chatRecipient: user}),
    [navigation],
  )

  return (
    <UserList
      navBarTitle="New Message"
      hideInvitations
      hideTopSummary
      hideDemoAccount
      hideEmails={isRestricted}
      hideFilters={isRestricted}
      hideUserBadges={isRestricted}
      onlyTypes={typeof permissions === 'object' ? permissions?.accountTypes : undefined}
      onPress={openChat}
    />
  )
}
