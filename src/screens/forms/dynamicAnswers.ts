import type {FormQuestion} from '#/core/dynamicForms'
import {takersIn} from '#/core/places'
import type {Member} from '#/core/records'
import type {PlaceChoice} from '#/data/forms'

/** The answer to one question. Null if the member's record has no value to prefill. */
export type DynamicAnswer = string | null | undefined

/** The value of a dropdown while "Other" is selected and no text is entered. */
const otherWithoutWords = '~OTHER~'

const memberFields = new Map<string, 'firstName' | 'lastName' | 'email' | 'schoolID' | 'type'>([
  ['firstName', 'firstName'],
  ['lastName', 'lastName'],
  ['email', 'email'],
  ['schoolID', 'schoolID'],
  ['userType', 'type'],
])

/** The prefilled answer: a field of the member's record, the user id, or a fixed text. */
export function firstAnswer({autoPopulate}: FormQuestion, member: Member | null, uid?: string): DynamicAnswer {
  if (!autoPopulate) return undefined
  if (autoPopulate === 'userID') return uid
  const field = memberFields.get(autoPopulate)
  if (!field) return autoPopulate
  return member ? (member[field] ?? null) : ''
}

const missing: DynamicAnswer[] = [undefined, '', otherWithoutWords]

export const isComplete = (questions: FormQuestion[], answers: readonly DynamicAnswer[]) =>
  questions.every(({required}, n) => !required || !missing.includes(answers[n]))

/** The answer as it is sent: an "Other" without text is empty. */
export const sentAnswer = (answer: DynamicAnswer) => (answer === otherWithoutWords ? '' : answer)

/** The choices that still have places left, and the one that the member has taken before. */
export function placesFor(uid: string | undefined, choices: PlaceChoice[]) {
  const counted = choices.map(({name, maxUsers, users}) => {
    const taken = takersIn(users)
    const left = maxUsers ? maxUsers - taken.length : Number.POSITIVE_INFINITY
    return {name, left, isOwn: taken.includes(uid), text: maxUsers ? `${name} (${left} spots left)` : name}
  })
  return {
    offered: counted.filter(({left}) => left > 0).map(({name, text}) => ({value: name, text})),
    held: counted.findLast(({isOwn}) => isOwn)?.name,
  }
}
