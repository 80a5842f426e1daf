import {platform} from '../builds/settings.ts'
import {html, Markup} from './html.ts'
import type {Reply, Request} from './http.ts'
import {page} from './page.ts'
import type {Records} from './records.ts'

// The app links to pages that each organisation writes itself, such as its terms. The demo's links lead to example
// addresses, for which this server shows a placeholder.

const exampleURL = /^\/([\w-]+\.)*example\.(org|com|net)([/?#]|$)/

export const isExampleURL = ({path}: Request) => exampleURL.test(path)

/** Turns a link to an example address into a path on this server. Returns other links unchanged. */
export const localLink = (url: string) => {
  const path = url.replace(/^https:\//, '')
  return exampleURL.test(path) ? path : url
}

/** All URLs in the build settings, with the names of the settings, such as "paymentsGuides.setup". */
const urlSettings = (value: unknown, name = ''): [url: string, name: string][] => {
  if (typeof value === 'string') return value.startsWith('https://') ? [[new URL(value).href, name]] : []
  if (typeof value !== 'object' || value === null) return []
  return Object.entries(value).flatMap(([key, inner]) => urlSettings(inner, name ? `${name}.${key}` : key))
}

/** The name of the setting that contains this URL. If there is none, a setting with the beginning of the URL counts. */
const settingFor = (url: string) =>
  urlSettings(platform).find(([settingURL]) => url === settingURL)?.[1] ??
  urlSettings(platform).find(([settingURL]) =>
    ['/', '?'].some(separator => url.startsWith(settingURL + separator)),
  )?.[1]

const picture = new Markup(`
  <svg viewBox="0 0 320 200" width="320" style="display:block;margin:auto;max-width:100%" role="img" aria-label="A page that is still empty">
    <ellipse cx="160" cy="188" rx="130" ry="9" fill="#8882"/>
    <rect x="40" y="16" width="240" height="168" rx="16" fill="#ecebfc" stroke="#5b59d6" stroke-width="6"/>
    <path d="M40 52V32a16 16 0 0 1 16-16h208a16 16 0 0 1 16 16v20z" fill="#5b59d6"/>
    <g fill="#fff"><circle cx="62" cy="34" r="6"/><circle cx="82" cy="34" r="6"/><circle cx="102" cy="34" r="6"/></g>
    <g fill="#3f3da6"><circle cx="138" cy="100" r="8"/><circle cx="182" cy="100" r="8"/></g>
    <path d="M130 126q30 34 60 0" fill="none" stroke="#3f3da6" stroke-width="9" stroke-linecap="round"/>
  </svg>`)

/**
 * The placeholder page. It explains what belongs there, and which setting contains its URL. Links that open an app are
 * redirected to the app on this server instead.
 */
export function examplePage(records: Records, {path, query}: Request): Reply {
  const appID = query.get('app') ?? ''
  if (/^[\w-]+$/.test(appID) && records.get(`/appsMetadata/${appID}`)) {
    return {status: 302, headers: {location: `/?app=${appID}`}}
  }
  const url = new URL(`https:/${path}${query.size > 0 ? `?${query}` : ''}`).href
  const setting = settingFor(url)
  const main = html`${picture}
    <p>In the demo, <b>${url.replace(/^https:\/\/|\/$/g, '')}</b> is only an example. Here people will read what your
      organisation has written.</p>
    <p>${
      setting
        ? html`Its address is <code>${setting}</code> in <code>builds/settings.ts</code>.`
        : 'Whoever edits the screen that led here can give it another address.'
    }</p>`
  return page('Your own page goes here', main, 200, {isEmbeddable: true})
}
