import type {ConferenceReport} from '#/core/partnerRecords'
import type {Reply} from '../http.ts'
import {escapeHTML, page} from '../page.ts'

type Part = NonNullable<ConferenceReport['data']>[number]
type Groups = NonNullable<NonNullable<Part['data']>['groups']>
type Branch = NonNullable<Groups[number]['children']>[number]

const lessonsIn = ({name = '', lessons = [], children = []}: Branch): string =>
  `<h2>${escapeHTML(name)}</h2>
  ${lessons.map(lesson => `<p>${escapeHTML(`${lesson.name}: ${lesson.proficiency_name}`)}</p>`).join('')}
  ${children.map(lessonsIn).join('')}`

/** In words alone. */
function textOf({type, title, label, text, data, skills, values = [], descriptions = []}: Part): string {
  if (type === 'ReportTitle') return ''
  const heading = label ?? title
  const words = [
    text ?? data?.value,
    data?.caption,
    ...values.map((value, n) => `${value}: ${descriptions[n]}`),
    ...(skills ?? []).map((skill, n) => `${skill}: ${(data?.scores?.[n] ?? []).map(score => score || '–').join(', ')}`),
  ]
  const paragraphs = words.filter(word => word !== undefined).map(word => `<p>${escapeHTML(String(word))}</p>`)
  return `${heading ? `<h2>${escapeHTML(heading)}</h2>` : ''}${paragraphs.join('')}${(data?.groups ?? []).map(lessonsIn).join('')}`
}

export const reportPage = ({name = 'Report', data = []}: ConferenceReport): Reply =>
  page(escapeHTML(name), data.map(textOf).join('\n'))
