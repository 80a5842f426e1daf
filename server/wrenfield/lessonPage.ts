import {escapeHTML} from '../page.ts'
import {pictureAt} from './addresses.ts'
import type {Lesson} from './school.ts'

const list = (items: string[]) => `<ul>${items.map(item => `<li>${escapeHTML(item)}</li>`).join('\n')}</ul>`
const paragraphs = (items: string[]) => items.map(item => `<p>${escapeHTML(item)}</p>`).join('\n')

/** The page of a lesson on Wrenfield's own site. Their markup has changed over the years, and old pages keep theirs. */
export function lessonPage({name, type, picture, whatIsIt, whyDoWe, atHome, layout}: Lesson, origin: string) {
  const title = escapeHTML(name)
  const about = type ? `<dl><dt>Type</dt> <dd>${escapeHTML(type)}</dd></dl>` : ''
  const frame = (main: string) =>
    `<!doctype html>\n<html>\n<head><title>${title}</title></head>\n<body>\n${main}\n<div class="activity"></div>\n</body>\n</html>`

  if (layout === 'paragraphs') {
    return frame(`<span class="page-title"></span><h1 class="lesson">${title}</h1>
${picture ? `<a href="/files/${picture}">Picture</a>` : ''}${about}
<h3>What is it?</h3>${paragraphs(whatIsIt)}
<h3>Why do we do it?</h3>${paragraphs(whyDoWe)}
<h3>How to help at home?</h3>${paragraphs(atHome)}`)
  }
  const level = layout === 'plain' ? 'h4' : 'h3'
  const section = (heading: string, items: string[]) => `<${level}>${heading}</${level}>\n${list(items)}`
  return frame(`${layout === 'plain' ? '' : `<span class="page-title">${title}</span>`}
${picture ? `<img style="width: 100%;" src="${pictureAt(origin, picture)}?v=2">` : ''}${about}
${section('What is it?', whatIsIt)}
${section('Why do we do it?', whyDoWe)}
${section('Supporting interest at home:', atHome)}`)
}
