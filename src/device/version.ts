import {nativeApplicationVersion} from 'expo-application'
import Constants, {ExecutionEnvironment} from 'expo-constants'

/** The installed app's version, as the store knows it. */
export const nativeVersion = nativeApplicationVersion

/** The store app that loads builds under development, instead of an installed build. */
export const isDevelopmentClient = Constants.executionEnvironment === ExecutionEnvironment.StoreClient
