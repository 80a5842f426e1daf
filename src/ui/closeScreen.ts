import {StackActions} from '@react-navigation/native'
import type {Navigation} from '#/core/routes'

/** Closes the screen whose navigation this is, also while another one lies on it: going back would close that one. */
export const closeScreen = (navigation: Navigation) =>
  navigation.dispatch({...StackActions.pop(), target: navigation.getState().key})
