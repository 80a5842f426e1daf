import {nativeApplicationVersion} from 'expo-application'
import Constants, {ExecutionEnvironment} from 'expo-constants'

/** Version of the installed build, as in the app store. */
export const nativeVersion = nativeApplicationVersion

/** Whether the program runs in Expo Go, the generic development app from the stores, not in a build of its own. */
export const isExpoGo = Constants.executionEnvironment === ExecutionEnvironment.StoreClient
