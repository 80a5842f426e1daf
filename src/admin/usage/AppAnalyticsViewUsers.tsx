import type {ScreenProps} from '#/core/routes'
import {UserList} from '#/people/memberList/UserList'
import {useOpened} from '#/ui/useOpened'

/** Who used the app in a period. */
export function AppAnalyticsViewUsers({route}: ScreenProps<'analyticsViewUsers'>) {
  useOpened('analyticsViewUsers')
  return <UserList navBarTitle="App Users" {...route?.params} />
}
