import {RefusedError} from '#/core/outcomes'
import {countPlaces, takersIn, withoutPlace, withPlace} from '#/core/places'
import type {FormAnswers} from '#/core/records'
import {inApp} from './paths'
import {live, read, readLast, transactionAcrossReconnects} from './records'
import {getUserID} from './signIn'

export type FormResponse = {timestamp?: string; answers?: FormAnswers}

/** By the key of the form's screen (`navName`). */
type Forms = Record<string, {responses?: Record<string, FormResponse>}>

const forms = () => inApp('forms')

export const [subscribeToAllForms, unsubscribeFromAllForms] = live<Forms>(forms)

/** Whether any form was ever answered. Loads the answers to a single form, not to all. */
export const formsExist = async () => Boolean(await readLast(forms(), 1))

// Choices with a limited number of places, stored under the name of the built-in form that offers them

export type PlaceChoice = {
  name: string
  /** Missing or 0 if the number of places is unlimited. */
  maxUsers?: number
  /** Ids of the members who chose this, as JSON text. */
  users?: string
}

/** Keyed by their index in the list. */
type PlaceChoices = Record<string, PlaceChoice>

const choicesPath = (form: string, list: string) => inApp(`content/dynamicForms/${form}/${list}`)

export const fetchPlaceChoices = async (form: string, list: string) =>
  Object.values((await read<PlaceChoices>(choicesPath(form, list))) ?? {})

/** A place that the signed-in member has taken. */
export type ReservedPlace = {
  /** The path of the choice's `users`. */
  list: string
  /** How many places of this choice the member had before. */
  before: number
}

/**
 * Takes a place for the signed-in member. Throws if the choice with this name has no places left. Returns null for a
 * free-text answer, which isn't one of the choices.
 */
export async function reservePlace(form: string, list: string, name: string): Promise<ReservedPlace | null> {
  const [listPath, uid] = [choicesPath(form, list), getUserID()]
  const choices = Object.entries((await read<PlaceChoices>(listPath)) ?? {})
  const [position, {maxUsers, users} = {}] = choices.find(([, choice]) => choice.name === name) ?? []
  if (position === undefined || !uid) return null

  const path = `${listPath}/${position}/users`
  const before = countPlaces(users, uid)
  // If the connection breaks before the response, the transaction is repeated. The first one may have taken the place
  // already.
  const isTaken = (stored: string | null) => countPlaces(stored, uid) > before
  const {committed, snapshot} = await transactionAcrossReconnects<string>(path, stored =>
    isTaken(stored) || (maxUsers && takersIn(stored).length >= maxUsers) ? undefined : withPlace(stored, uid),
  )
  if (!committed && !isTaken(snapshot.val())) {
    throw new RefusedError(`Somebody else has just taken "${name}". Please choose again.`)
  }
  return {list: path, before}
}

export async function releasePlace({list, before}: ReservedPlace) {
  const uid = getUserID() ?? ''
  await transactionAcrossReconnects<string>(list, stored => {
    // The database client passes null if it hasn't loaded the stored value yet. Returning null makes it ask the server
    // and call this function again. Returning undefined would end the transaction.
    if (stored === null) return null
    return countPlaces(stored, uid) > before ? withoutPlace(stored, uid) : undefined
  })
}
