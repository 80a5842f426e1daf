import type {Reply} from '../http.ts'
import {escapeHTML, page} from '../page.ts'
import type {ChildsForm, School} from './school.ts'

/** A child's name has two parts; everything else is kept under the question itself. */
const partsOf = (title: string) => (title === "Child's Name" ? [`${title}.first`, `${title}.last`] : [title])

const questionsOf = ({formTemplate}: ChildsForm) =>
  (formTemplate?.widgets ?? [])
    .filter(({staff_only}) => !staff_only)
    .map((question, n) => ({...question, name: `q${n}`}))

/** The family's own answers. What staff have noted is left out, also where the question is gone by now. */
export const answersOf = (form: ChildsForm) =>
  Object.fromEntries(
    questionsOf(form)
      .flatMap(({title}) => partsOf(title))
      .filter(key => Object.hasOwn(form.fields, key))
      .map(key => [key, form.fields[key]]),
  )

export function formPage(form: ChildsForm): Reply {
  const questions = questionsOf(form).map(({title, type, options, name}) => {
    const fields = partsOf(title).map((key, part) => {
      const given = [form.fields[key] ?? []].flat().map(String)
      if (!options) {
        const label = escapeHTML(key.replace('.', ', '))
        const which = key.slice(title.length + 1)
        return `<input name="${name}.${part}" aria-label="${label}" placeholder="${which}" value="${escapeHTML(given.join(', '))}" maxlength="2000">`
      }
      const kind = type === 'CheckBoxGroup' ? 'checkbox' : 'radio'
      return options
        .map(option => {
          const isChosen = given.includes(option) ? ' checked' : ''
          return `<p><label><input style="width: auto" type="${kind}" name="${name}.${part}" value="${escapeHTML(option)}"${isChosen}> ${escapeHTML(option)}</label></p>`
        })
        .join('')
    })
    return `<h2>${escapeHTML(title)}</h2>${fields.join('')}`
  })
  const isOpen = form.state !== 'accepted' && questions.length > 0
  const button = isOpen ? '<button>Send</button>' : ''
  return page(
    escapeHTML(form.formTemplate?.name ?? 'Form'),
    `<form method="post"><fieldset style="border: 0; padding: 0"${isOpen ? '' : ' disabled'}>${questions.join('')}${button}</fieldset></form>`,
  )
}

/** Keeps what staff have noted. */
export function takeForm(school: School, form: ChildsForm, answers: URLSearchParams): Reply {
  if (form.state === 'accepted') return page('This form is closed', '<p>The school has accepted it already.</p>', 409)
  const fields = questionsOf(form).flatMap(({title, type, name}) =>
    partsOf(title).map((key, part): [string, unknown] => {
      const given = answers.getAll(`${name}.${part}`).map(answer => answer.slice(0, 2000))
      return [key, type === 'CheckBoxGroup' ? given : (given[0] ?? '')]
    }),
  )
  school.write('forms', form.id, {fields: {...form.fields, ...Object.fromEntries(fields)}, state: 'submitted'})
  return page('Thank you', '<p>The school has your answers.</p>')
}
