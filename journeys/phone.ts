import {mkdtempSync, rmSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import type {TestContext} from 'node:test'
import {setTimeout as wait} from 'node:timers/promises'
import type {Locator, Page} from 'playwright-core'
import type {OutboxMessage, Seed} from '../server/api/contract.ts'
import {Tree} from '../server/database/tree.ts'
import type {Json} from '../server/records.ts'
import demo from '../server/seeds/demo.ts'
import {type Options, startServer} from '../server/start.ts'
import {closeBrowsersSoon, keepBrowsersOpen, newPhone, type Phone, recyclePhone, takePhone} from './phones.ts'

/** The demo data with other values at these database paths. */
export function demoWith(changes: Record<string, Json>): Seed {
  const tree = new Tree()
  tree.update({'/': demo.records})
  tree.update(changes)
  return {...demo, records: tree.get('/')}
}

/** The test that uses the server. `passed` is known only when the test ends. */
type Journey = Pick<TestContext, 'after'> & {name?: string; passed?: boolean}

/** Saves screenshots of all pages of a failed test. */
async function saveScreenshots(journey: string, phones: Page[]) {
  for (const [number, page] of phones.flatMap(phone => phone.context().pages()).entries()) {
    const path = join(tmpdir(), `${journey.replace(/\W+/g, '-').slice(0, 60)}-${number + 1}.png`)
    await page.screenshot({path}).then(
      () => console.log(`Its page at the end: ${path}`),
      // The page may have closed or crashed. The test's own error matters more.
      () => {},
    )
  }
}

const phoneWindow = {width: 400, height: 760}
/**
 * A window that shows long pages and lists whole. The app renders only the visible rows of long lists, and tests find
 * only what is rendered.
 */
export const tallWindow = {width: 400, height: 3000}

/** All test servers of a process reuse one port, since browsers cache compiled code by URL. */
let port = 0

/**
 * Starts a server with the demo data, for one test. It closes when the test ends.
 *
 * Tests name a page after the person who is signed in there, such as `nora`, or after the role, such as `admin`. If one
 * person uses several devices, the name contains the device: `noraPhone`, `noraTablet`. `server/seeds/people.ts` lists
 * all people.
 */
export async function openTown(test: Journey, options: Partial<Options> = {}) {
  keepBrowsersOpen()
  const data = mkdtempSync(join(tmpdir(), 'vantilo-'))
  const serverOptions = {data, seed: demo, web: process.env.WEB ?? 'dist/vantilo', ...options}
  // Another program may have taken the port in the meantime.
  let server = await startServer({...serverOptions, port}).catch(() => startServer(serverOptions))
  port = Number(new URL(server.origin).port)
  const [phones, ownPhones, pageErrors]: [Phone[], Page[], Error[]] = [[], [], []]
  test.after(async () => {
    const hasPassed = test.passed !== false && !pageErrors.length
    if (!hasPassed) await saveScreenshots(test.name ?? 'journey', [...phones, ...ownPhones])
    await Promise.all([
      ...phones.map(page => (hasPassed ? recyclePhone(page, server.origin) : page.context().close())),
      ...ownPhones.map(page => page.context().close()),
    ])
    closeBrowsersSoon()
    await server.close()
    rmSync(data, {recursive: true, force: true})
    if (pageErrors[0]) throw pageErrors[0]
  })

  const open = async (page: Page, viewport: typeof phoneWindow) => {
    page.on('pageerror', error => pageErrors.push(error))
    await page.setViewportSize(viewport)
    await page.goto(server.origin)
  }

  return {
    server,
    /** Restarts the server with new data at the same URL, like `npm start -- --fresh`. */
    async beginAnew() {
      await server.close()
      server = await startServer({...serverOptions, port: Number(new URL(server.origin).port), fresh: true})
    },
    /** Makes the server slow, failing or refusing. See `server/faults.ts` for the options. */
    async fault(fault: object) {
      await fetch(`${server.origin}/local/fault`, {method: 'POST', body: JSON.stringify(fault)})
    },
    /** Returns all messages of one kind that the server has sent. */
    async sent<Kind extends OutboxMessage['kind']>(kind: Kind) {
      const outbox: OutboxMessage[] = await (await fetch(`${server.origin}/local/outbox`)).json()
      return outbox.filter((message): message is Extract<OutboxMessage, {kind: Kind}> => message.kind === kind)
    },
    /** Opens the app in a phone-sized page with nobody signed in. An uncaught error on the page fails the test. */
    async phone(viewport = phoneWindow): Promise<Phone> {
      const page = await takePhone()
      phones.push(page)
      await open(page, viewport)
      return page
    },
    /** Like `phone`, but no other test reuses the page, so its clock, sockets and scripts may be changed. */
    async ownPhone({args = [], viewport = phoneWindow}: {args?: string[]; viewport?: typeof phoneWindow} = {}) {
      const page = await newPhone(args)
      ownPhones.push(page)
      await open(page, viewport)
      return page
    },
  }
}

/** Polls until `read` resolves to a truthy value, for conditions that no page shows. */
export async function until<Value>(read: () => Promise<Value>): Promise<NonNullable<Value>> {
  for (const end = Date.now() + 15_000; Date.now() < end; await wait(50)) {
    const value = await read()
    if (value) return value
  }
  throw new Error(`This never came: ${read}`)
}

/** Closes a sheet by a click at the edge of the area behind it. The sheet covers the middle of that area. */
export const dismissSheet = (page: Page) => button(page, 'Dismiss').click({position: {x: 20, y: 20}})

export const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true})

/** Taps a row that disappears, and then the same position again as soon as the next row has moved there. */
export const touchTwice = (row: Locator) =>
  row.evaluate(async (element: HTMLElement) => {
    const {x, y, width, height} = element.getBoundingClientRect()
    element.click()
    while (element.isConnected) await new Promise(requestAnimationFrame)
    const next = document.elementFromPoint(x + width / 2, y + height / 2)
    if (next instanceof HTMLElement) next.click()
  })

/** Logs in on the platform's welcome screen. */
export async function logIn(page: Page, email: string, password = 'maplehollow') {
  await page.getByText('Log into your account.').click()
  await page.getByLabel('Email Address').fill(email)
  await page.getByLabel('Password').fill(password)
  await page.getByRole('button', {name: 'Log in'}).click()
}

/** Logs in on the platform's welcome screen and opens an app. */
export async function enter(page: Page, email: string, app = 'Maple Hollow School', password = 'maplehollow') {
  await logIn(page, email, password)
  await page.getByText(app).click()
}
