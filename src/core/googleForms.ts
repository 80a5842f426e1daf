import {build} from '#build/build'
import type {DynamicFormDefinition, FieldID} from './dynamicForms'
import {encodePathSegment} from './encodePathSegment'
import {google} from './google'
import {RefusedError} from './outcomes'

type Answer = string | number | null | undefined

// The ids of forms and fields may be written with a "#", which isn't part of the URL.

const entryOf = (fieldID: FieldID) => `&entry.${encodeURIComponent(String(fieldID).replace('#', ''))}`

const pageOf = (formID: string, page: string) => `${google.forms}/${encodePathSegment(formID.replace('#', ''))}/${page}`

/**
 * URL that submits one response. Each answer belongs to the field at the same position. Fields with an "Other" option
 * get every answer as "Other".
 */
export function submissionURL(
  formID: string,
  fieldIDs: FieldID[],
  answers: Answer[],
  fieldIDsWithOther: FieldID[] = [],
) {
  const pairs = answers.map((answer, n) => {
    const fieldID = fieldIDs[n] ?? ''
    const entry = entryOf(fieldID)
    const value = encodeURIComponent(answer ?? '')
    return fieldIDsWithOther.includes(fieldID)
      ? `${entry}=__other_option__${entry}.other_option_response=${value}`
      : `${entry}=${value}`
  })
  return `${pageOf(formID, 'formResponse')}?${pairs.join('')}`
}

/** How long a form may take to respond, in ms. */
const timeout = 60_000

/**
 * Submits the answers in the URL. Browsers can't read the response (`no-cors`), they only know whether there was one.
 */
export async function submitForm(url: string) {
  if (!url.startsWith(google.forms)) throw new RefusedError('This form is gone.')
  // Example forms exist only in the local backend. Check this here, since a browser can't read the error response.
  if (build.backend.hosted && url.startsWith(`${google.forms}/example-`)) {
    throw new RefusedError(`This form isn't set up yet, so nothing was sent. Please write to ${build.supportEmail}.`)
  }
  // If the connection breaks silently, a phone would wait for the response forever.
  const controller = new AbortController()
  const timer = setTimeout(() => controller.abort(), timeout)
  const reply = await fetch(`${url}&submit=SUBMIT`, {mode: 'no-cors', signal: controller.signal}).finally(() =>
    clearTimeout(timer),
  )
  if (reply.ok || reply.type === 'opaque') return reply
  const isBusy = reply.status >= 500 || reply.status === 429
  throw isBusy ? new Error(`The form is busy: ${reply.status}`) : new RefusedError('This form takes no answers.')
}

type Form = {id: string; fieldIDs: FieldID[]}

/** URL of the page on which people fill in the form, with these answers already entered. */
export const prefilledFormURL = ({id, fieldIDs}: Form, answers: Answer[]) =>
  `${pageOf(id, 'viewform')}?usp=pp_url${fieldIDs.map((fieldID, n) => `${entryOf(fieldID)}=${encodeURIComponent(answers[n] ?? '')}`).join('')}`

/** Submits answers to any Google Form. Takes the parameters of `submissionURL`. */
export const sendForm = (...form: Parameters<typeof submissionURL>) => submitForm(submissionURL(...form))

/** Submits answers to a Google Form that has no "Other" options. */
export const submitGoogleForm = (formID: string, fieldIDs: FieldID[], answers: Answer[]) =>
  sendForm(formID, fieldIDs, answers)

export const staticGoogleForm = (key: string) => build.staticGoogleForms[key] ?? null

/** URL that submits answers to a Google Form in the settings of the build, or a text that begins with "ERROR". */
export function staticFormSubmissionURL(key: string, answers: Answer[]) {
  const form = staticGoogleForm(key)
  if (!form?.fieldIDs) return 'ERROR: Google Form not found'
  if (form.fieldIDs.length !== answers.length) return 'ERROR: Google Form field arrays must be the same length'
  return submissionURL(form.id, form.fieldIDs, answers)
}

/**
 * Submits answers to a Google Form in the settings of the build. Returns a text that begins with "ERROR" if there is no
 * such form, or if the number of answers is wrong.
 */
export function submitStaticGoogleForm(key: string, answers: Answer[]) {
  const url = staticFormSubmissionURL(key, answers)
  return url.startsWith('ERROR') ? url : submitForm(url)
}

type SubmittableForm = Pick<DynamicFormDefinition, 'id' | 'questions'>

/** URL that submits a built-in form. `answers` has one entry for each question with a `fieldID`. */
export function dynamicFormSubmissionURL({id, questions}: SubmittableForm, answers: Answer[]) {
  const fields = questions.flatMap(({fieldID, allowOther}) => (fieldID ? [{fieldID, allowOther}] : []))
  return submissionURL(
    id,
    fields.map(field => field.fieldID),
    answers,
    fields.filter(field => field.allowOther).map(field => field.fieldID),
  )
}

export const submitDynamicForm = (form: SubmittableForm, answers: Answer[]) =>
  submitForm(dynamicFormSubmissionURL(form, answers))
