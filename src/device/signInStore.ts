import AsyncStorage from '@react-native-async-storage/async-storage'
import type {FirebaseApp} from 'firebase/app'
import {getReactNativePersistence, initializeAuth} from 'firebase/auth'

/** Starts the sign-in service. Users stay signed in when the app restarts. */
export const startAuth = (app: FirebaseApp) =>
  initializeAuth(app, {persistence: getReactNativePersistence(AsyncStorage)})
