import {createHash} from 'node:crypto'
import {html, Markup} from './html.ts'
import type {Reply} from './http.ts'

const style = `
  :root {color-scheme: light dark; font: 16px/1.5 system-ui, sans-serif}
  body {max-width: 40rem; margin: 3rem auto; padding: 0 1rem}
  h1 {font-size: 1.5rem}
  h2 {font-size: 1rem; margin: .75rem 0 0}
  article {border: 1px solid #8884; border-radius: 12px; padding: 1rem; margin: 1rem 0; overflow-wrap: anywhere}
  article p {margin: .25rem 0; white-space: pre-wrap}
  header {display: flow-root; color: #888}
  time {float: right; font-size: .85rem}
  a {color: #5b59d6; display: block; overflow: hidden; text-overflow: ellipsis; white-space: nowrap}
  input, button {font: inherit; width: 100%; box-sizing: border-box; padding: .75rem; border-radius: 12px; margin: .5rem 0}
  input {border: 1px solid #8886}
  td {padding: .25rem 1rem .25rem 0; vertical-align: top}
  button {border: 0; background: #5b59d6; color: #fff}
`

/**
 * The script of all pages:
 * - It ignores a second tap on a submit button. The server would refuse a second request, since the first one has done
 *   the work already, and the user would see an error.
 * - It fills a field named "day" with the day of the month in the browser's time zone, which may differ from the
 *   server's.
 */
const submitScript = `
  let isSent = false
  addEventListener('submit', event => {
    if (isSent) event.preventDefault()
    isSent = true
    const {day} = event.target.elements
    if (day) day.value = new Date().getDate()
  })
  addEventListener('pageshow', () => { isSent = false })
`
const hash = createHash('sha256').update(submitScript).digest('base64')

/**
 * A small page of the server itself. With `isEmbeddable`, other sites such as the app may show it in a frame. `look` is
 * a style sheet that replaces the usual one.
 */
export const page = (title: string, main: Markup, status = 200, {isEmbeddable = false, look = style} = {}): Reply => ({
  status,
  headers: {
    'content-type': 'text/html; charset=utf-8',
    'content-security-policy': `default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; script-src 'sha256-${hash}'${isEmbeddable ? '' : "; frame-ancestors 'none'"}`,
  },
  body: html`<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${title}</title>
<style>${new Markup(look)}</style>
<h1>${title}</h1>
${main}
<script>${new Markup(submitScript)}</script>
</html>`.text,
})
