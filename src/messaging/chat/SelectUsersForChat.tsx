import {useCallback, useEffect} from 'react'
import type {ListedMember} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {UserList} from '#/people/memberList/UserList'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'

/** Whom a new message goes to, among those whom the member may write to. */
export function SelectUsersForChat({navigation, route}: ScreenProps<'selectUsersForChat'>) {
  const permissions = route?.params?.chatPermissions
  const types = typeof permissions === 'object' ? permissions?.accountTypes : undefined
  const isRestricted = Boolean(permissions)
  useEffect(() => Analytics.logEvent('view_selectUsersForChat'), [])

  const allowed = useRead(async () => {
    const members = types && (await Database.fetchAllUsers())
    return members?.flatMap(({uid, type}) => (type && types?.[type] ? uid : []))
  }, [types])
  const write = useCallback(
    ({user}: {user: ListedMember}) => navigation.push('notificationDetails', {chatRecipient: user}),
    [navigation],
  )

  return (
    <ScreenFrame navigation={navigation} title="New Message" wait={allowed}>
      {/* For the list an empty choice would mean everybody. */}
      {allowed.value?.length === 0 ? null : (
        <UserList
          navigation={navigation}
          hideInvitations
          hideTopSummary
          hideDemoAccount
          hideEmails={isRestricted}
          hideFilters={isRestricted}
          hideUserBadges={isRestricted}
          filteredUserIDs={allowed.value}
          onPress={write}
        />
      )}
    </ScreenFrame>
  )
}
