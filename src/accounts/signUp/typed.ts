import type {SignUpAnswers} from '#/people/credentials'

type Typed = {
  name: string
  year: string
  email: string
  password: string
  answers?: SignUpAnswers['customInputFieldsValues']
}

/**
 * What was typed into the sign-up, by app, for people who go back to choose another account type. The welcome screen
 * forgets it.
 */
export const typed = new Map<string, Typed>()
