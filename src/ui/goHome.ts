import {StackActions} from '@react-navigation/native'
import type {Navigation} from '#/core/routes'

/** Back to the newest home screen: start-up draws the first one in its own route. Home screens refuse to be left. */
export function goHome(navigation: Navigation) {
  const {routes} = navigation.getState()
  const home = Math.max(
    0,
    routes.findLastIndex(({name}) => name === 'root'),
  )
  if (routes.length - 1 > home) navigation.dispatch(StackActions.pop(routes.length - 1 - home))
}
