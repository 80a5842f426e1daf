import type {Reply} from '../http.ts'
import {Refusal} from '../records.ts'
import type {Seller} from './store.ts'

/** Somebody who opens one of the processor's pages. */
export type Visit = {
  seller: Seller
  /** Of what the page is about. */
  id: string
  path: string
  query: URLSearchParams
}

export type Page = {
  /** `typed` and `complaint`: what a form held when it was refused, and why. */
  show(visit: Visit, typed?: URLSearchParams, complaint?: string): Reply
  /** Does what a form asks for. Gives the query under which the page shows how it went, so that a reload repeats nothing. */
  take?(visit: Visit, form: URLSearchParams): string
}

/** What somebody had to fill in. */
export function textIn(form: URLSearchParams, name: string) {
  const text = maybeTextIn(form, name)
  if (!text) throw new Refusal('Please fill in all fields.')
  return text
}

export function maybeTextIn(form: URLSearchParams, name: string) {
  const text = form.get(name)?.trim() ?? ''
  if (text.length > 200) throw new Refusal('Please say it in fewer words.')
  return text
}
