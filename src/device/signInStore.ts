import AsyncStorage from '@react-native-async-storage/async-storage'
import type {FirebaseApp} from 'firebase/app'
import {getReactNativePersistence, initializeAuth} from 'firebase/auth'

/** Accounts whose sign-in outlives the process. */
export const startAuth = (app: FirebaseApp) =>
  initializeAuth(app, {persistence: getReactNativePersistence(AsyncStorage)})
