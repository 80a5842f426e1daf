import type {Newcomer} from './signUp'

type Typed = Pick<Newcomer, 'name' | 'year' | 'email' | 'password'> & Partial<Pick<Newcomer, 'answers'>>

/**
 * What was typed into the sign-up form, by app, for people who go back to choose another account type. The welcome
 * screen clears it.
 */
export const typed = new Map<string, Typed>()
