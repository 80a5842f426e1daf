import type {Persistence} from 'firebase/auth'

// Exists in the package's React Native build, but not in its types.
declare module 'firebase/auth' {
  export function getReactNativePersistence(storage: unknown): Persistence
}
