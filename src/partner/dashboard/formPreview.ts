import type {ChildForm} from '#/core/partnerRecords'
import {shortDate} from '../shortDate'

/** The questions of a form for the family, with the answers once it is submitted. */
export function formPreview({created_at, state, formTemplate, fields = {}}: ChildForm, firstName = '') {
  const questions = (formTemplate?.widgets ?? []).filter(({staff_only}) => !staff_only)
  const isAnswered = state === 'submitted' || state === 'accepted'
  const entries = questions.flatMap(({title = ''}) => {
    if (!isAnswered) return {question: `• ${title}`}
    const answer = answerTo(title, fields)
    return answer === undefined ? [] : {question: `• ${title}:`, answer: String(answer)}
  })
  const creation = `This form was created for ${firstName} on ${shortDate(created_at)}.`
  if (entries.length === 0) return {opening: creation, entries}
  const listIntro = isAnswered ? 'Here are the responses that were submitted:' : 'It includes the following questions:'
  return {opening: `${creation} ${listIntro}`, entries}
}

/**
 * The family's answer to a question, as text. Undefined if the form didn't contain this question when it was filled in.
 */
function answerTo(title: string, fields: Record<string, unknown>) {
  if (title === "Child's Name") return `${fields[`${title}.first`] ?? ''} ${fields[`${title}.last`] ?? ''}`
  if (!Object.hasOwn(fields, title)) return
  const answer = fields[title]
  return (answer && typeof answer === 'object' ? Object.values(answer).join(', ') : answer) || 'Not filled'
}
