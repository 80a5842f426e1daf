import {useEffect} from 'react'
import type {ScreenProps} from '#/core/routes'
import {UserList} from '#/people/memberList/UserList'
import {Analytics} from '#/services/Analytics'

/** Who used the app in a period. */
export function AppAnalyticsViewUsers({navigation, route}: ScreenProps<'analyticsViewUsers'>) {
  useEffect(() => Analytics.logEvent('view_analyticsViewUsers'), [])
  return <UserList navigation={navigation} navBarTitle="App Users" {...route?.params} />
}
