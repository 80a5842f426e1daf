import {html, type Markup} from '../html.ts'
import type {Lesson} from './school.ts'
import {pictureURL} from './urls.ts'

const list = (items: string[]) => html`<ul>${items.map(item => html`<li>${item}</li>\n`)}</ul>`
const paragraphs = (items: string[]) => items.map(item => html`<p>${item}</p>\n`)

/**
 * The page of a lesson on the school service's site, which the app parses. There are several layouts, since teachers
 * format their pages in different ways.
 */
export function lessonPage({name, type, picture, whatIsIt, whyDoWe, atHome, layout}: Lesson, origin: string) {
  const about = type && html`<dl><dt>Type</dt> <dd>${type}</dd></dl>`
  const htmlPage = (main: Markup) =>
    html`<!doctype html>
<html>
<head><title>${name}</title></head>
<body>
${main}
<div class="activity"></div>
</body>
</html>`.text

  // The `page-title` is empty in this layout, so the app has to take the heading instead.
  if (layout === 'paragraphs') {
    return htmlPage(html`<span class="page-title"></span><h1 class="lesson">${name}</h1>
${picture && html`<a href="/files/${picture}">Picture</a>`}${about}
<h3>What is it?</h3>${paragraphs(whatIsIt)}
<h3>Why do we do it?</h3>${paragraphs(whyDoWe)}
<h3>How to help at home?</h3>${paragraphs(atHome)}`)
  }
  const level = layout === 'plain' ? 'h4' : 'h3'
  const section = (heading: string, items: string[]) => html`<${level}>${heading}</${level}>\n${list(items)}`
  return htmlPage(html`${layout !== 'plain' && html`<span class="page-title">${name}</span>`}
${picture && html`<img style="width: 100%;" src="${pictureURL(origin, picture)}?v=2">`}${about}
${section('What is it?', whatIsIt)}
${section('Why do we do it?', whyDoWe)}
${section('Supporting interest at home:', atHome)}`)
}
