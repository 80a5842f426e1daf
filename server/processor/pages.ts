import {html} from '../html.ts'
import {type Reply, type Request, readForm} from '../http.ts'
import {RefusedError} from '../records.ts'
import {checkoutPage} from './checkoutPage.ts'
import {invoiceFile, invoicePage} from './invoicePage.ts'
import {pageLayout} from './layout.ts'
import {onboardingPage} from './onboardingPage.ts'
import {type PageID, pageAt} from './pageURLs.ts'
import {portalPage} from './portalPage.ts'
import {receiptPage} from './receiptPage.ts'
import type {ProcessorContext} from './store.ts'
import type {Page, Visit} from './visit.ts'

const pages: Record<PageID['page'], Page> = {
  onboarding: onboardingPage,
  portal: portalPage,
  checkout: checkoutPage,
  invoice: invoicePage,
  receipt: receiptPage,
}

const file = /\/pdf$/

/**
 * Serves the processor's pages. The app may show them in a frame, and a browser tab sends no token, so a valid URL is
 * sufficient.
 */
export const processorPages =
  (books: ProcessorContext) =>
  async (request: Request): Promise<Reply> => {
    const {method, path, query} = request
    const form = method === 'POST' ? await readForm(request) : null
    const place = pageAt(books, path.replace(file, ''))
    if (!place) return pageLayout('This link no longer works', 'Please open the page from the app again.', html``, 404)

    const {page, ...shown} = place
    const visit: Visit = {...shown, path, query}
    const {show, take} = pages[page]
    if (page === 'invoice' && file.test(path)) return invoiceFile(visit)
    if (!form || !take) return show(visit)
    try {
      const query = books.records.transaction(() => take(visit, form))
      return {status: 303, headers: {location: path + query}}
    } catch (error) {
      if (!(error instanceof RefusedError)) throw error
      return show(visit, form, error.message)
    }
  }
