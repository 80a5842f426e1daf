import {type Browser, chromium, type Page} from 'playwright-core'
import {findChromium} from '../scripts/chromium.ts'

/**
 * The next journey may go on with this phone, so nothing is done to it that can't be undone: an `ownPhone` is there for
 * that.
 */
export type Phone = Page & Record<'addInitScript' | 'clock' | 'emulateMedia' | 'routeWebSocket', never>

/** A browser takes as long to start as some taps do, so journeys of one process share it. */
const browsers = new Map<string, Promise<Browser>>()
/** Phones that journeys have left. Their engine knows the program by now, and opens it in less than half the time. */
const left: Page[] = []
let closing: NodeJS.Timeout | undefined

/** Every core has a journey of its own, so helping threads of a page would only take turns with others. */
const onOneThread = '--js-flags=--single-threaded'

function openBrowser(args: string[]) {
  const key = args.join(' ')
  const browser = browsers.get(key) ?? chromium.launch({executablePath: findChromium(), args: [onOneThread, ...args]})
  browsers.set(key, browser)
  return browser
}

export const keepBrowsers = () => clearTimeout(closing)

/** The next journey begins at once, if there is one. */
export function closeBrowsersSoon() {
  keepBrowsers()
  closing = setTimeout(async () => {
    const open = [...browsers.values()]
    browsers.clear()
    left.length = 0
    for (const browser of open) await (await browser).close()
  }, 1000)
}

/** A phone on which nobody has been. `args` go to its browser. */
export async function newPhone(args: string[] = []) {
  const browser = await openBrowser(args)
  const phone = await browser.newContext({
    reducedMotion: 'reduce',
    permissions: ['camera', 'clipboard-read', 'clipboard-write'],
  })
  const page = await phone.newPage()
  page.setDefaultTimeout(15_000)
  return page
}

/** A phone that looks like a new one. */
export const anyPhone = async () => (left.pop() ?? (await newPhone())) as Phone

/** Leaves a phone to the next journey, with nothing of what this one did at that address. */
export async function leavePhone(page: Page, origin: string) {
  const phone = page.context()
  try {
    for (const tab of phone.pages()) if (tab !== page) await tab.close()
    for (const event of ['dialog', 'pageerror', 'request', 'websocket'] as const) page.removeAllListeners(event)
    await Promise.all([page.unrouteAll(), phone.unrouteAll(), phone.setOffline(false)])
    await page.evaluate(() => sessionStorage.clear())
    await page.goto('about:blank')
    const engine = await phone.newCDPSession(page)
    await engine.send('Storage.clearDataForOrigin', {origin, storageTypes: 'all'})
    await engine.send('Page.resetNavigationHistory')
    await engine.detach()
    left.push(page)
  } catch {
    // Its page was closed, or stands at another address.
    await phone.close()
  }
}
