import {NavigationContext} from '@react-navigation/native'
import {use} from 'react'
import type {Navigation} from '#/core/routes'

/** The navigation of the current screen, for components on it. The screen itself gets it as a prop. */
export const useNavigation = () => use(NavigationContext) as Navigation
