import {CommonActions} from '@react-navigation/native'
import type {Navigation} from '#/core/routes'

/**
 * Replaces the screen on which the creation of an app started with the list of all apps, in the navigation history. So
 * the back button leads from the new app to that list.
 */
export function replaceStartWithDirectory(navigation: Navigation) {
  const state = navigation.getState()
  const start = state.routes.findIndex(({name}) => name === 'vantiloCreateType')
  if (start < 0) return
  const routes = state.routes.map((route, n) => (n === start ? {name: 'vantiloJoin' as const} : route))
  navigation.dispatch(CommonActions.reset({...state, routes}))
}
