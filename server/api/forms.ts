import {type Json, RefusedError} from '../records.ts'
import {idIn, isMap, limitTotalSize, maybeMapIn} from './body.ts'
import type {Endpoints} from './contract.ts'
import {mustBeMemberOrStaff} from './privileges.ts'

const isPrimitive = (value: unknown) => typeof value !== 'object' || value === null

/**
 * Whether this is an item that was chosen from a list. Only the two fields of such items are allowed, since a field
 * named "toString" could break the screen that shows the item.
 */
const isListItem = (item: Json) =>
  isMap(item) &&
  Object.entries(item).every(([field, value]) => ['text', 'inputValue'].includes(field) && isPrimitive(value))

/** Whether this is a valid answer. An invalid one could break the screen on which admins see all answers. */
function isAnswer(value: Json) {
  if (!isMap(value) || !isMap(value.question)) return false
  const {question, listItemInputName} = value.question
  return (
    [question, listItemInputName].every(isPrimitive) &&
    [value.answer ?? []].flat().every(item => isPrimitive(item) || isListItem(item))
  )
}

export const forms = {
  'post-form-response'(call) {
    const {records, appID} = call
    const formID = idIn(call, 'formID')
    mustBeMemberOrStaff(call)
    // Answers to a form that doesn't exist would add it to the admins' list of forms.
    if (!records.get(`/apps/${appID}/content/allPortals/content/${formID}`))
      throw new RefusedError('This form is gone.')
    const answers = maybeMapIn(call, 'answers') ?? {}
    limitTotalSize(answers, 100_000)
    if (!Object.values(answers).every(isAnswer)) throw new RefusedError('These aren’t valid answers to a form.')
    records.update({
      [`/apps/${appID}/forms/${formID}/responses/${records.newKey()}`]: {
        timestamp: call.now().toISOString(),
        answers,
      },
    })
  },
} satisfies Endpoints
