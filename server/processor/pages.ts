import {html} from '../html.ts'
import {type Reply, type Request, readForm} from '../http.ts'
import {RefusedError} from '../records.ts'
import {checkoutPage} from './checkoutPage.ts'
import {invoiceFile, invoicePage} from './invoicePage.ts'
import {pageLayout} from './layout.ts'
import {onboardingPage} from './onboardingPage.ts'
import {type PageID, pageAt} from './pageURLs.ts'
import {customerPortalPage} from './portalPage.ts'
import {receiptPage} from './receiptPage.ts'
import type {ProcessorContext} from './store.ts'
import type {Page, Visit} from './visit.ts'

const pages: Record<PageID['page'], Page> = {
  onboarding: onboardingPage,
  portal: customerPortalPage,
  checkout: checkoutPage,
  invoice: invoicePage,
  receipt: receiptPage,
}

const pdfSuffix = /\/pdf$/

/** Serves the processor's pages to everybody who has a valid URL, since browser tabs send no sign-in token. */
export const processorPages =
  (context: ProcessorContext) =>
  async (request: Request): Promise<Reply> => {
    const {method, path, query} = request
    const form = method === 'POST' ? await readForm(request) : null
    const target = pageAt(context, path.replace(pdfSuffix, ''))
    if (!target) return pageLayout('This link no longer works', 'Please open the page from the app again.', html``, 404)

    const {page, ...record} = target
    const visit: Visit = {...record, path, query}
    const {render, submit} = pages[page]
    if (page === 'invoice' && pdfSuffix.test(path)) return invoiceFile(visit)
    if (!form || !submit) return render(visit)
    try {
      const resultQuery = context.records.transaction(() => submit(visit, form))
      return {status: 303, headers: {location: path + resultQuery}}
    } catch (error) {
      if (!(error instanceof RefusedError)) throw error
      return render(visit, form, error.message)
    }
  }
