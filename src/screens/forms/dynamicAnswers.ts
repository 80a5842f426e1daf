import type {DynamicFormQuestion} from '#/core/dynamicForms'
import {takersIn} from '#/core/places'
import type {Member} from '#/core/records'
import type {PlaceChoice} from '#/data/forms'

/** The answer to one question. Null if the member's record has no value to prefill. */
export type DynamicAnswer = string | null | undefined

/** The value of a dropdown while "Other" is selected and no text is entered. */
const otherWithoutText = '~OTHER~'

const memberFields = new Map<string, 'firstName' | 'lastName' | 'email' | 'schoolID' | 'type'>([
  ['firstName', 'firstName'],
  ['lastName', 'lastName'],
  ['email', 'email'],
  ['schoolID', 'schoolID'],
  ['userType', 'type'],
])

/** The prefilled answer: a field of the member's record, the user id, or a fixed text. */
export function prefilledAnswer(
  {autoPopulate}: DynamicFormQuestion,
  member: Member | null,
  uid?: string,
): DynamicAnswer {
  if (!autoPopulate) return undefined
  if (autoPopulate === 'userID') return uid
  const field = memberFields.get(autoPopulate)
  if (!field) return autoPopulate
  return member ? (member[field] ?? null) : ''
}

/**
 * Answers that a required question doesn't accept. Null is accepted: it means that the member's record lacks the value,
 * and if the question is hidden, the member can't enter it.
 */
const emptyAnswers: DynamicAnswer[] = [undefined, '', otherWithoutText]

export const isComplete = (questions: DynamicFormQuestion[], answers: readonly DynamicAnswer[]) =>
  questions.every(({required}, n) => !required || !emptyAnswers.includes(answers[n]))

/** The answer as it is sent: an "Other" without text is empty. */
export const sentAnswer = (answer: DynamicAnswer) => (answer === otherWithoutText ? '' : answer)

/** The choices that still have places left, and the choice for which the member already has a place. */
export function placesFor(uid: string | undefined, choices: PlaceChoice[]) {
  const countedChoices = choices.map(({name, maxUsers, users}) => {
    const takers = takersIn(users)
    const placesLeft = maxUsers ? maxUsers - takers.length : Number.POSITIVE_INFINITY
    return {name, placesLeft, isOwn: takers.includes(uid), text: maxUsers ? `${name} (${placesLeft} spots left)` : name}
  })
  return {
    available: countedChoices.filter(({placesLeft}) => placesLeft > 0).map(({name, text}) => ({value: name, text})),
    current: countedChoices.findLast(({isOwn}) => isOwn)?.name,
  }
}
