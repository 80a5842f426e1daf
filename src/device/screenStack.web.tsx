import {
  createNavigatorFactory,
  type DefaultNavigatorOptions,
  type EventMapBase,
  type ParamListBase,
  type StackNavigationState,
  StackRouter,
  useNavigationBuilder,
} from '@react-navigation/native'
import type {createNativeStackNavigator} from '@react-navigation/native-stack'
import {SafeAreaInsetsContext} from 'react-native-safe-area-context'
import {useBrowserBack} from './browserBack.web'
import {ignoreStrayTaps} from './doubleTap.web'
import {useFocusScreenTitle} from './focus.web'
import {enlargeHitAreas} from './hitSlop.web'
import {recoverLostFocus} from './recoverLostFocus.web'
import {useRestoreScrollAndFocus} from './useRestoreScrollAndFocus.web'

type Props = DefaultNavigatorOptions<
  ParamListBase,
  undefined,
  StackNavigationState<ParamListBase>,
  object,
  EventMapBase,
  unknown
>

// If the first tap of a double tap opens another screen, the second one must not press a button there.
ignoreStrayTaps()
enlargeHitAreas()
recoverLostFocus()

/** Browsers already keep the page out of the area around a phone's camera. */
const noInsets = {top: 0, right: 0, bottom: 0, left: 0}

/** The stack of open screens. The animations are in public/index.html. */
function Stack({initialRouteName, children, screenOptions, screenLayout}: Props) {
  const {state, navigation, descriptors, NavigationContent} = useNavigationBuilder(StackRouter, {
    initialRouteName,
    children,
    screenOptions,
    screenLayout,
  })
  useBrowserBack(navigation)
  useRestoreScrollAndFocus(state.routes.map(({key}) => key))
  useFocusScreenTitle(state.routes.at(-1)?.key)
  return (
    <SafeAreaInsetsContext value={noInsets}>
      <NavigationContent>
        {state.routes.map(({key}, n) => (
          <main
            key={key}
            className={n > 0 ? 'screen rising' : 'screen'}
            hidden={n < state.index}
            inert={n < state.index}
          >
            {descriptors[key]?.render()}
          </main>
        ))}
      </NavigationContent>
    </SafeAreaInsetsContext>
  )
}

/** Replaces the native stack, which would load code that no screen uses, such as its headers. */
export const createScreenStack = createNavigatorFactory(Stack) as unknown as typeof createNativeStackNavigator
