import {mkdtempSync, rmSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import type {TestContext} from 'node:test'
import {setTimeout as wait} from 'node:timers/promises'
import {type Browser, type BrowserContext, chromium, type Locator, type Page} from 'playwright-core'
import {findChromium} from '../scripts/chromium.ts'
import type {Json, Seed, Sent} from '../server/api/contract.ts'
import {Tree} from '../server/database/tree.ts'
import demo from '../server/seeds/demo.ts'
import {type Options, startServer} from '../server/start.ts'

/** The demo with other values at these paths of the database. */
export function demoWith(changes: Record<string, Json>): Seed {
  const tree = new Tree()
  tree.update({'/': demo.records})
  tree.update(changes)
  return {...demo, records: tree.get('/')}
}

/** The test that a server is for. Whether it passed is known when it ends. */
type Journey = Pick<TestContext, 'after'> & {name?: string; passed?: boolean}

/** A browser takes as long to start as some taps do, so a file's journeys share it, each with phones of its own. */
const browsers = new Map<string, Promise<Browser>>()
let closing: NodeJS.Timeout | undefined

/** Every core has a journey of its own, so helping threads of a page would only take turns with others. */
const onOneThread = '--js-flags=--single-threaded'

function openBrowser(args: string[]) {
  const key = args.join(' ')
  const browser = browsers.get(key) ?? chromium.launch({executablePath: findChromium(), args: [onOneThread, ...args]})
  browsers.set(key, browser)
  return browser
}

/** The next journey begins at once, if there is one. */
function closeBrowsersSoon() {
  clearTimeout(closing)
  closing = setTimeout(async () => {
    const open = [...browsers.values()]
    browsers.clear()
    for (const browser of open) await (await browser).close()
  }, 200)
}

/** What a failed journey's phones showed at the end. */
async function pictureOf(journey: string, phones: BrowserContext[]) {
  for (const [number, page] of phones.flatMap(phone => phone.pages()).entries()) {
    const path = join(tmpdir(), `${journey.replace(/\W+/g, '-').slice(0, 60)}-${number + 1}.png`)
    await page.screenshot({path}).then(
      () => console.log(`Its page at the end: ${path}`),
      () => {},
    )
  }
}

/** A server of its own with the demo people, closed with the test. `args` go to the browser. */
export async function openTown(test: Journey, options: Partial<Options> = {}, args: string[] = []) {
  clearTimeout(closing)
  const data = mkdtempSync(join(tmpdir(), 'vantilo-'))
  const setting = {data, seed: demo, web: process.env.WEB ?? 'dist/vantilo', ...options}
  let server = await startServer(setting)
  const phones: BrowserContext[] = []
  test.after(async () => {
    if (test.passed === false) await pictureOf(test.name ?? 'journey', phones)
    await Promise.all(phones.map(phone => phone.close()))
    closeBrowsersSoon()
    await server.close()
    rmSync(data, {recursive: true, force: true})
  })

  return {
    server,
    /** The same address with new data, as after `npm start -- --fresh`. */
    async beginAnew() {
      await server.close()
      server = await startServer({...setting, port: Number(new URL(server.origin).port), fresh: true})
    },
    /** Makes the server slow, broken or refusing, as `server/faults.ts` tells. */
    async fault(fault: object) {
      await fetch(`${server.origin}/local/fault`, {method: 'POST', body: JSON.stringify(fault)})
    },
    /** What the server sent of this kind. */
    async sent<Kind extends Sent['kind']>(kind: Kind) {
      const outbox: Sent[] = await (await fetch(`${server.origin}/local/outbox`)).json()
      return outbox.filter((message): message is Extract<Sent, {kind: Kind}> => message.kind === kind)
    },
    /** A new phone, with nobody signed in. An error that its page doesn't catch ends the test. */
    async phone(viewport = {width: 400, height: 760}): Promise<Page> {
      const browser = await openBrowser(args)
      const context = await browser.newContext({
        viewport,
        reducedMotion: 'reduce',
        permissions: ['camera', 'clipboard-read', 'clipboard-write'],
      })
      phones.push(context)
      const page = await context.newPage()
      page.setDefaultTimeout(15_000)
      page.on('pageerror', error => {
        throw error
      })
      await page.goto(server.origin)
      return page
    },
  }
}

/** Waits for what no page tells. */
export async function until<Value>(read: () => Promise<Value>): Promise<NonNullable<Value>> {
  for (const end = Date.now() + 15_000; Date.now() < end; await wait(50)) {
    const value = await read()
    if (value) return value
  }
  throw new Error(`This never came: ${read}`)
}

export const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true})

/** Touches a row that goes with that, and its place once more as soon as the next row has slid there. */
export const touchTwice = (row: Locator) =>
  row.evaluate(async (element: HTMLElement) => {
    const {x, y, width, height} = element.getBoundingClientRect()
    element.click()
    while (element.isConnected) await new Promise(requestAnimationFrame)
    const next = document.elementFromPoint(x + width / 2, y + height / 2)
    if (next instanceof HTMLElement) next.click()
  })

/** From the platform's welcome to the apps that there are. */
export async function logIn(page: Page, email: string, password = 'maplehollow') {
  await page.getByText('Log into your account.').click()
  await page.getByLabel('Email Address').fill(email)
  await page.getByLabel('Password').fill(password)
  await page.getByRole('button', {name: 'Log in'}).click()
}

/** From the platform's welcome into an app. */
export async function enter(page: Page, email: string, app = 'Maple Hollow School', password = 'maplehollow') {
  await logIn(page, email, password)
  await page.getByText(app).click()
}
