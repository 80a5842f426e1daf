import type {Persistence} from 'firebase/auth'

declare module 'firebase/auth' {
  // The package's React Native build exports this function, but its types lack it.
  export function getReactNativePersistence(storage: unknown): Persistence
}
