import type {ScreenProps} from '#/core/routes'
import {UserList} from '#/people/memberList/UserList'

/** The people who used the app in a period. */
export function AppAnalyticsViewUsers({route}: ScreenProps<'analyticsViewUsers'>) {
  return <UserList navBarTitle="App Users" {...route?.params} />
}
