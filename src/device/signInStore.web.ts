import type {FirebaseApp} from 'firebase/app'
import {browserLocalPersistence, initializeAuth} from 'firebase/auth'

export const startAuth = (app: FirebaseApp) => initializeAuth(app, {persistence: browserLocalPersistence})
