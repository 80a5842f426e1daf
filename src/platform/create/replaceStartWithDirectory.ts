import {CommonActions} from '@react-navigation/native'
import type {Navigation} from '#/core/routes'

/**
 * Changes the navigation history after an app was created: the list of all apps takes the place of the screen where the
 * creator began. So the back button leads from the new app to that list.
 */
export function replaceStartWithDirectory(navigation: Navigation) {
  const state = navigation.getState()
  const start = state.routes.findIndex(({name}) => name === 'vantiloCreateType')
  if (start < 0) return
  const routes = state.routes.map((route, n) => (n === start ? {name: 'vantiloJoin' as const} : route))
  navigation.dispatch(CommonActions.reset({...state, routes}))
}
