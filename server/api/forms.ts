import {type Json, RefusedError} from '../records.ts'
import {idIn, isMap, maybeMapIn, mustFit} from './body.ts'
import type {Endpoints} from './contract.ts'
import {mustBeMember} from './privileges.ts'

const isValue = (value: unknown) => typeof value !== 'object' || value === null

/**
 * An item that was picked from a list. Other fields are refused: one named "toString" could break the screen that shows
 * the item.
 */
const isListItem = (item: Json) =>
  isMap(item) &&
  Object.entries(item).every(([field, value]) => ['text', 'inputValue'].includes(field) && isValue(value))

/** One invalid answer could break the screen on which admins see all of them. */
function isAnswer(value: Json) {
  if (!isMap(value) || !isMap(value.question)) return false
  const {question, listItemInputName} = value.question
  return (
    [question, listItemInputName].every(isValue) &&
    [value.answer ?? []].flat().every(item => isValue(item) || isListItem(item))
  )
}

export const forms = {
  'post-form-response'(call) {
    const {records, appID} = call
    const formID = idIn(call, 'formID')
    mustBeMember(call)
    // Otherwise the made-up form would appear in the admins' list.
    if (!records.get(`/apps/${appID}/content/allPortals/content/${formID}`))
      throw new RefusedError('This form is gone.')
    const answers = maybeMapIn(call, 'answers') ?? {}
    mustFit(answers, 100_000)
    if (!Object.values(answers).every(isAnswer)) throw new RefusedError('These are no answers to a form.')
    records.update({
      [`/apps/${appID}/forms/${formID}/responses/${records.newKey()}`]: {
        timestamp: call.now().toISOString(),
        answers,
      },
    })
  },
} satisfies Endpoints
