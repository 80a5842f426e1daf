import {CommonActions} from '@react-navigation/native'
import type {Navigation} from '#/core/routes'

/** Replaces the first screen of the creation with the list of apps, so that Back from the new app leads there. */
export function putDirectoryBelow(navigation: Navigation) {
  const state = navigation.getState()
  const start = state.routes.findIndex(({name}) => name === 'vantiloCreateType')
  if (start < 0) return
  const routes = state.routes.map((route, n) => (n === start ? {name: 'vantiloJoin' as const} : route))
  navigation.dispatch(CommonActions.reset({...state, routes}))
}
