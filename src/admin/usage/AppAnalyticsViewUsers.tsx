import type {ScreenProps} from '#/core/routes'
import {UserList} from '#/people/memberList/UserList'
import {useOpened} from '#/ui/useOpened'

/** Who used the app in a period. */
export function AppAnalyticsViewUsers({navigation, route}: ScreenProps<'analyticsViewUsers'>) {
  useOpened('analyticsViewUsers')
  return <UserList navigation={navigation} navBarTitle="App Users" {...route?.params} />
}
