import {apiPostForApp} from './cloud'
import {inApp} from './paths'
import {live, readLast} from './records'

type FormAnswer = {
  /** "listBuilder" questions are answered with a list of {text, inputValue}. */
  answer?: string | string[] | {text: string; inputValue?: string}[]
  question: {inputType?: string; question?: string; listItemInputName?: string}
}

/** By the question's id. */
export type FormAnswers = Record<string, FormAnswer>

export type FormResponse = {timestamp?: string; answers?: FormAnswers}

/** By the `navName` of the form's screen. */
type Forms = Record<string, {responses?: Record<string, FormResponse>}>

const forms = () => inApp('forms')

export const [subscribeToAllForms, unsubscribeFromAllForms] = live<Forms>(forms)

/** Whether anybody ever answered one, without loading the answers. */
export const formsExist = async () => Boolean(await readLast(forms(), 1))

export const postFormResponse = (formID: string, answers: FormAnswers) =>
  apiPostForApp('post-form-response', {formID, answers})
