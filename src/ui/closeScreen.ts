import {StackActions} from '@react-navigation/native'
import type {Navigation} from '#/core/routes'

/** Closes the screen that this navigation belongs to, even below another one, where `goBack` would close that. */
export const closeScreen = (navigation: Navigation) =>
  navigation.dispatch({...StackActions.pop(), target: navigation.getState().key})
