import type {FormAnswers} from '#/core/records'
import {normalizeForSearch} from '#/core/text'
import type {FormResponse} from '#/data/forms'

export type FormWithResponses = {id: string; title: string; responses: (FormResponse & {key: string})[]}

type Answer = FormAnswers[string]

/** The text of one item in a list answer, with the item's additional input if there is one. */
const itemText =
  ({question}: Answer, separator: string) =>
  (item: string | {text: string; inputValue?: string}) => {
    if (typeof item === 'string') return item
    const {text, inputValue} = item
    return inputValue ? `${text}${separator}${question?.listItemInputName ?? ''}: ${inputValue}` : text
  }

/** An answer as displayed: one line, or one line for each item of a list. */
export function answerLines(answer: Answer) {
  if (answer.question?.inputType !== 'listBuilder') return [String(answer.answer ?? '')]
  return [answer.answer ?? []].flat().map(item => `• ${itemText(answer, ' — ')(item)}`)
}

function searchableAnswer(answer: Answer) {
  if (answer.question?.inputType !== 'listBuilder') return `${answer.question?.question ?? ''}: ${answer.answer}`
  return [answer.answer ?? []].flat().map(itemText(answer, ' ')).join(' ')
}

function searchableText(title: string, {timestamp = '', answers = {}}: FormResponse) {
  const day = new Date(timestamp).toLocaleDateString()
  return normalizeForSearch([title, day, ...Object.values(answers).map(searchableAnswer)].join(' '))
}

/** Returns only the responses that contain the query. Spaces at its start and end must match, too. */
export function searchResponses(forms: FormWithResponses[], query: string) {
  if (!query.trim()) return forms
  const normalizedQuery = normalizeForSearch(query)
  return forms
    .map(form => ({
      ...form,
      responses: form.responses.filter(response => searchableText(form.title, response).includes(normalizedQuery)),
    }))
    .filter(({responses}) => responses.length > 0)
}
