import {type Json, Refusal} from '../records.ts'
import {idIn, isMap, maybeMapIn, mustFit} from './body.ts'
import type {Endpoints} from './contract.ts'
import {mustBeMember} from './rights.ts'

const isValue = (value: unknown) => typeof value !== 'object' || value === null

/** What somebody picked from a list. A field of another name, such as "toString", could keep it from being shown. */
const isPicked = (item: Json) =>
  isMap(item) &&
  Object.entries(item).every(([field, value]) => ['text', 'inputValue'].includes(field) && isValue(value))

/** Admins see all answers on one screen, which one odd record would keep them from. */
function isAnswer(given: Json) {
  if (!isMap(given) || !isMap(given.question)) return false
  const {question, listItemInputName} = given.question
  return (
    [question, listItemInputName].every(isValue) &&
    [given.answer ?? []].flat().every(item => isValue(item) || isPicked(item))
  )
}

export const forms = {
  'post-form-response'(call) {
    const {records, appID} = call
    const formID = idIn(call, 'formID')
    mustBeMember(call)
    // Admins would see it among their forms.
    if (!records.get(`/apps/${appID}/content/allPortals/content/${formID}`)) throw new Refusal('This form is gone.')
    const answers = maybeMapIn(call, 'answers') ?? {}
    mustFit(answers, 100_000)
    if (!Object.values(answers).every(isAnswer)) throw new Refusal('These are no answers to a form.')
    records.update({
      [`/apps/${appID}/forms/${formID}/responses/${records.newKey()}`]: {
        timestamp: call.now().toISOString(),
        answers,
      },
    })
  },
} satisfies Endpoints
