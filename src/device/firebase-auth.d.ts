import type {Persistence} from 'firebase/auth'

// The phone build of the package has it; its types leave it out.
declare module 'firebase/auth' {
  export function getReactNativePersistence(storage: unknown): Persistence
}
