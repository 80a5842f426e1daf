import type {NativeStackNavigationProp} from '@react-navigation/native-stack'

/** What each route may be opened with. Route names are stored in people's data: they never change. */
export type Routes = {
  vantilo: undefined
  root: undefined
}

export type RouteName = keyof Routes

export type Navigation = NativeStackNavigationProp<Routes>

/** Start-up draws some screens without a route, and any screen may be opened without parameters. */
export type ScreenProps<Name extends RouteName> = {
  navigation: Navigation
  route?: {params?: Routes[Name]}
}
