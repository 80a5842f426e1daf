import type {Reply} from '../http.ts'
import {RefusedError} from '../records.ts'
import type {AccountContext} from './store.ts'

/** A request for one of the processor's pages. */
export type Visit = {
  seller: AccountContext
  /** Id of the record that the page shows. */
  id: string
  path: string
  query: URLSearchParams
}

export type Page = {
  /** Renders the page. If its form was refused, `values` contains the submitted input, and `error` the reason. */
  render(visit: Visit, values?: URLSearchParams, error?: string): Reply
  /**
   * Handles a submitted form. Returns the query of the page that shows the result, such as "?done". The browser is
   * redirected there, so that reloading doesn't submit the form again.
   */
  submit?(visit: Visit, form: URLSearchParams): string
}

/** The text of a required field. */
export function textIn(form: URLSearchParams, name: string) {
  const text = maybeTextIn(form, name)
  if (!text) throw new RefusedError('Please fill in all fields.')
  return text
}

export function maybeTextIn(form: URLSearchParams, name: string) {
  const text = form.get(name)?.trim() ?? ''
  if (text.length > 200) throw new RefusedError('Please say it in fewer words.')
  return text
}
