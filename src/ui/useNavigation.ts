import {NavigationContext} from '@react-navigation/native'
import {use} from 'react'
import type {Navigation} from '#/core/routes'

/** The way on and back, for whatever is drawn on a screen. The screen itself is handed it. */
export const useNavigation = () => use(NavigationContext) as Navigation
