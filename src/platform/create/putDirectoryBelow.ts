import {CommonActions} from '@react-navigation/native'
import type {Navigation} from '#/core/routes'

/** Whoever goes back from their new app comes to the directory, where it stands now, not to making another one. */
export function putDirectoryBelow(navigation: Navigation) {
  const state = navigation.getState()
  const start = state.routes.findIndex(({name}) => name === 'vantiloCreateType')
  if (start < 0) return
  const routes = state.routes.map((route, n) => (n === start ? {name: 'vantiloJoin' as const} : route))
  navigation.dispatch(CommonActions.reset({...state, routes}))
}
