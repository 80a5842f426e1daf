import type {FormAnswers} from '#/core/records'
import {apiActForApp} from './cloud'
import {inApp} from './paths'
import {change, live, read, readLast} from './records'
import {getUserID} from './signIn'

export type FormResponse = {timestamp?: string; answers?: FormAnswers}

/** By the `navName` of the form's screen. */
type Forms = Record<string, {responses?: Record<string, FormResponse>}>

const forms = () => inApp('forms')

export const [subscribeToAllForms, unsubscribeFromAllForms] = live<Forms>(forms)

/** Whether anybody ever answered one, without loading the answers. */
export const formsExist = async () => Boolean(await readLast(forms(), 1))

export const postFormResponse = (formID: string, answers: FormAnswers, draft: string) =>
  apiActForApp('post-form-response', {formID, answers}, draft)

// Choices with a number of places, below the name of the built-in form that offers them

export type PlaceChoice = {
  name: string
  /** Missing or 0 where there is room for all. */
  maxUsers?: number
  /** Who chose it: a list of ids as JSON text. */
  users?: string
}

/** By their position in the list. */
type PlaceChoices = Record<string, PlaceChoice>

const choicesOf = (form: string, list: string) => inApp(`content/dynamicForms/${form}/${list}`)

export const fetchPlaceChoices = async (form: string, list: string) =>
  Object.values((await read<PlaceChoices>(choicesOf(form, list))) ?? {})

/** Adds the member to those who chose this. An answer in own words is no choice, and takes no place. */
export async function takePlace(form: string, list: string, name: string) {
  const [choices, uid] = [choicesOf(form, list), getUserID()]
  const [position] =
    Object.entries((await read<PlaceChoices>(choices)) ?? {}).find(([, one]) => one.name === name) ?? []
  if (position === undefined || !uid) return
  // The rules let members add themselves at the end of the text, and change nothing else in it.
  await change<string>(`${choices}/${position}/users`, users =>
    users && users !== '[]' ? users.replace(']', `,"${uid}"]`) : `["${uid}"]`,
  )
}
