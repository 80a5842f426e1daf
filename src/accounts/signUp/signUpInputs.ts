import type {Newcomer} from './signUp'

type SignUpInput = Pick<Newcomer, 'name' | 'year' | 'email' | 'password'> & Partial<Pick<Newcomer, 'answers'>>

/**
 * What users have entered in the sign-up form, by the app's ID. It is kept for people who go back to choose another
 * account type, until they return to the welcome screen.
 */
export const signUpInputs = new Map<string, SignUpInput>()
