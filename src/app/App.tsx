import {NavigationContainer} from '@react-navigation/native'
import {type ComponentType, useEffect} from 'react'
import {LogBox} from 'react-native'
import type {Navigation, Routes} from '#/core/routes'
import {AlertHost} from '#/device/alert'
import {useIconFonts} from '#/device/fonts'
import {GestureRoot} from '#/device/GestureRoot'
import {createScreenStack} from '#/device/screenStack'
import {Analytics} from '#/services/Analytics'
import {DialogProvider} from '#/ui/DialogProvider'
import {ErrorBoundary} from '#/ui/ErrorBoundary'
import {lazyComponent} from '#/ui/lazyComponent'
import {OverlayHost} from '#/ui/Overlay'
import {ScreenPreviewsContext} from '#/ui/previews'
import {screenPreviews} from './previews'
import {routes} from './routes'

// Development builds would show warnings on top of the screens.
LogBox.ignoreAllLogs()

const Stack = createScreenStack<Routes>()

/**
 * Replaces a screen that failed to render. `lazyComponent` needs `navigation` to go back if the code of `BrokenScreen`
 * can't be loaded.
 */
const BrokenScreen = lazyComponent<{navigation: Navigation}>(() => import('./BrokenScreen'))

const screens = Object.entries(routes).map(([name, {title, screen}]) => (
  <Stack.Screen
    key={name}
    name={name as keyof Routes}
    // The component is typed with its own route, but the navigator expects a common type.
    component={screen as ComponentType}
    options={{title}}
  />
))

/**
 * Logs that a screen was opened. Doesn't use `useScreenView`, since that imports `Database`, whose code would delay the
 * first screen.
 */
function LogScreenView({name}: {name: string}) {
  useEffect(() => void Analytics.logEvent(`view_${name}`), [name])
  return null
}

export function App() {
  if (!useIconFonts()) return null

  return (
    <GestureRoot>
      <NavigationContainer documentTitle={{enabled: false}}>
        {/* For the editors, which show previews of screens. Only this folder can import the screens. */}
        <ScreenPreviewsContext value={screenPreviews}>
          <Stack.Navigator
            initialRouteName="vantilo"
            screenOptions={{headerShown: false, animation: 'fade_from_bottom'}}
            screenLayout={({children, route, navigation}) => (
              <ErrorBoundary fallback={<BrokenScreen navigation={navigation as Navigation} />}>
                {routes[route.name].logsView ? <LogScreenView name={route.name} /> : null}
                <DialogProvider>{children}</DialogProvider>
              </ErrorBoundary>
            )}
          >
            {screens}
          </Stack.Navigator>
        </ScreenPreviewsContext>
      </NavigationContainer>
      <OverlayHost />
      <AlertHost />
    </GestureRoot>
  )
}
