import type {SignUpAnswers} from '#/people/credentials'

type Typed = {
  name: string
  year: string
  email: string
  password: string
  answers?: SignUpAnswers['customInputFieldsValues']
}

/** By its app, for whoever goes back once more to choose another account type. The app's front door forgets it. */
export const typed = new Map<string, Typed>()
