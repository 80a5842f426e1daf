import {html} from '../html.ts'
import type {Reply} from '../http.ts'
import {page} from '../page.ts'
import type {School, StoredForm} from './school.ts'

/** The fields that contain the answer to a question. Only the question for the child's name has two. */
const answerKeys = (title: string) => (title === "Child's Name" ? [`${title}.first`, `${title}.last`] : [title])

/** The questions for the family. Those with `staff_only` are for the school's own notes. */
const questionsOf = ({formTemplate}: StoredForm) =>
  (formTemplate?.widgets ?? [])
    .filter(({staff_only}) => !staff_only)
    .map((question, n) => ({...question, name: `q${n}`}))

/**
 * The family's answers to the current questions. Answers to deleted questions are left out, since they may be the
 * school's own notes.
 */
export const answersOf = (form: StoredForm) =>
  Object.fromEntries(
    questionsOf(form)
      .flatMap(({title}) => answerKeys(title))
      .filter(key => Object.hasOwn(form.fields, key))
      .map(key => [key, form.fields[key]]),
  )

export function formPage(form: StoredForm): Reply {
  const questions = questionsOf(form).map(({title, type, options, name}) => {
    const fields = answerKeys(title).map((key, part) => {
      const answers = [form.fields[key] ?? []].flat().map(String)
      if (!options) {
        const partName = key.slice(title.length + 1)
        const label = partName ? `${title}, ${partName}` : title
        return html`<input name="${name}.${part}" aria-label="${label}" placeholder="${partName}" value="${answers.join(', ')}" maxlength="2000">`
      }
      const kind = type === 'CheckBoxGroup' ? 'checkbox' : 'radio'
      return options.map(option => {
        const isChosen = answers.includes(option) && html` checked`
        return html`<p><label><input style="width: auto" type="${kind}" name="${name}.${part}" value="${option}"${isChosen}> ${option}</label></p>`
      })
    })
    return html`<h2>${title}</h2>${fields}`
  })
  const isOpen = form.state !== 'accepted' && questions.length > 0
  return page(
    form.formTemplate?.name ?? 'Form',
    html`<form method="post"><fieldset style="border: 0; padding: 0"${!isOpen && html` disabled`}>${questions}${isOpen && html`<button>Send</button>`}</fieldset></form>`,
  )
}

/** Stores the family's answers and keeps the school's own notes. */
export function receiveForm(school: School, form: StoredForm, answers: URLSearchParams): Reply {
  if (form.state === 'accepted')
    return page('This form is closed', html`<p>The school has accepted it already.</p>`, 409)
  const fields = questionsOf(form).flatMap(({title, type, name}) =>
    answerKeys(title).map((key, part): [string, unknown] => {
      const values = answers.getAll(`${name}.${part}`).map(answer => answer.slice(0, 2000))
      return [key, type === 'CheckBoxGroup' ? values : (values[0] ?? '')]
    }),
  )
  school.write('forms', form.id, {fields: {...form.fields, ...Object.fromEntries(fields)}, state: 'submitted'})
  return page('Thank you', html`<p>The school has your answers.</p>`)
}
