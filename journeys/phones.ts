import {type Browser, chromium, type Page} from 'playwright-core'
import {findChromium} from '../scripts/chromium.ts'

/**
 * A page that other tests reuse later. So it lacks the methods whose effects can't be undone. Tests that need these
 * methods open a page with `ownPhone` instead, which no other test reuses.
 */
export type Phone = Page & Record<'addInitScript' | 'clock' | 'emulateMedia' | 'routeWebSocket', never>

/** Browsers by their arguments. Starting one takes as long as several taps, so the tests of a process share them. */
const browsers = new Map<string, Promise<Browser>>()
/**
 * Pages of finished tests. Their browser has cached the compiled code, and opens the app in less than half the time.
 */
const idlePages: Page[] = []
let closeTimer: NodeJS.Timeout | undefined

/**
 * Makes pages use a single thread. Every core runs a test of its own, so more threads would only slow down other tests.
 */
const singleThreaded = '--js-flags=--single-threaded'

function openBrowser(args: string[]) {
  const key = args.join(' ')
  const browser =
    browsers.get(key) ?? chromium.launch({executablePath: findChromium(), args: [singleThreaded, ...args]})
  browsers.set(key, browser)
  return browser
}

/** Call this when a test starts: the browsers may be about to close. */
export const keepBrowsersOpen = () => clearTimeout(closeTimer)

/** Closes the browsers after a second, unless the next test starts by then. */
export function closeBrowsersSoon() {
  keepBrowsersOpen()
  closeTimer = setTimeout(async () => {
    const open = [...browsers.values()]
    browsers.clear()
    idlePages.length = 0
    for (const browser of open) await (await browser).close()
  }, 1000)
}

/** Opens a page with empty storage. `args` are passed to the browser. */
export async function newPhone(args: string[] = []) {
  const browser = await openBrowser(args)
  const context = await browser.newContext({
    reducedMotion: 'reduce',
    permissions: ['camera', 'clipboard-read', 'clipboard-write'],
  })
  const page = await context.newPage()
  page.setDefaultTimeout(15_000)
  return page
}

/** Returns a page without data: a reused one, or else a new one. */
export const takePhone = async () => (idlePages.pop() ?? (await newPhone())) as Phone

/** Keeps a page for the next test, without this test's listeners, routes and stored data. */
export async function recyclePhone(page: Page, origin: string) {
  const context = page.context()
  try {
    for (const tab of context.pages()) if (tab !== page) await tab.close()
    for (const event of ['dialog', 'pageerror', 'request', 'websocket'] as const) page.removeAllListeners(event)
    await Promise.all([page.unrouteAll(), context.unrouteAll(), context.setOffline(false)])
    await page.evaluate(() => sessionStorage.clear())
    await page.goto('about:blank')
    const devTools = await context.newCDPSession(page)
    await devTools.send('Storage.clearDataForOrigin', {origin, storageTypes: 'all'})
    await devTools.send('Page.resetNavigationHistory')
    await devTools.detach()
    idlePages.push(page)
  } catch {
    // The page was closed, or its URL has no storage, like about:blank.
    await context.close()
  }
}
