/*
 * Turns a conference report into a page, part by part and in their stored order. Each part becomes
 * a heading with paragraphs, followed by its groups of lessons, which may be nested to any depth.
 */
import type {ConferenceReport} from '#/core/partnerRecords'
import {html, type Markup} from '../html.ts'
import type {Reply} from '../http.ts'
import {page} from '../page.ts'

type Part = NonNullable<ConferenceReport['data']>[number]
type Groups = NonNullable<NonNullable<Part['data']>['groups']>
type Branch = NonNullable<Groups[number]['children']>[number]

/**
 * Calls itself for the children, so a branch's own lessons come before those of its sub-branches.
 */
const lessonsIn = ({name = '', lessons = [], children = []}: Branch): Markup =>
  html`<h2>${name}</h2>
  ${lessons.map(lesson => html`<p>${lesson.name}: ${lesson.proficiency_name}</p>`)}
  ${children.map(lessonsIn)}`

/** One part of a report: its heading, and its texts and scores as paragraphs. */
function sectionOf({type, title, label, text, data, skills, values = [], descriptions = []}: Part) {
  if (type === 'ReportTitle') return null
  const heading = label ?? title
  // Values and skills are matched by position with `descriptions` and `data.scores`. The skill
  // "Sharing" with the scores 3 and 0 becomes "Sharing: 3, –".
  const texts = [
    text ?? data?.value,
    data?.caption,
    ...values.map((value, n) => `${value}: ${descriptions[n]}`),
    ...(skills ?? []).map((skill, n) => `${skill}: ${(data?.scores?.[n] ?? []).map(score => score || '–').join(', ')}`),
  ]
  const paragraphs = texts.filter(word => word !== undefined).map(word => html`<p>${word}</p>`)
  return html`${heading && html`<h2>${heading}</h2>`}${paragraphs}${(data?.groups ?? []).map(lessonsIn)}`
}

export const reportPage = ({name = 'Report', data = []}: ConferenceReport): Reply =>
  page(name, html`${data.map(sectionOf)}`)
