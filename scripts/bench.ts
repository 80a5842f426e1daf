import {mkdirSync, readFileSync, writeFileSync} from 'node:fs'
import {type Browser, chromium, type Page} from 'playwright-core'
import {button, demoWith, enter, openTown} from '../journeys/phone.ts'
import {password, uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {buildWeb} from './buildWeb.ts'
import {findChromium} from './chromium.ts'
import {largeSchool} from './largeSchool.ts'
import {latencyProxy} from './latencyProxy.ts'
import {mustBeLocal} from './mustBeLocal.ts'
import {run} from './shell.ts'

const rounds = 15

/** Builds a page with a single text, as a baseline for the cost of the tools. */
async function buildSmallestPage() {
  const source = 'dist/smallest/source'
  mkdirSync(source, {recursive: true})
  const files = {
    'package.json': '{"name": "smallest", "main": "index.js"}',
    'app.json': '{"expo": {"name": "smallest", "slug": "smallest", "platforms": ["web"], "web": {"output": "single"}}}',
    'metro.config.js': `const config = require('expo/metro-config').getDefaultConfig(__dirname)
config.watchFolders = [${JSON.stringify(process.cwd())}]
module.exports = config`,
    'index.js': `import {registerRootComponent} from 'expo'
import {Text} from 'react-native'
registerRootComponent(() => <Text>make an app</Text>)`,
  }
  for (const [name, text] of Object.entries(files)) writeFileSync(`${source}/${name}`, text)
  await run('expo', ['export', '--platform', 'web', '--output-dir', '../web'], {env: {CI: '1'}, cwd: source})
  return 'dist/smallest/web'
}

const median = (times: number[]) => times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)] ?? Number.NaN

/** Milliseconds from calling `visit` until the page shows the text. */
async function timeTo(text: string, page: Page, visit: () => Promise<unknown>) {
  await page.addInitScript(awaited => {
    const check = () => {
      if (document.body?.textContent.includes(awaited)) {
        // The next task runs once the frame with the text has been drawn.
        requestAnimationFrame(() => setTimeout(() => Object.assign(window, {shownAt: performance.now()})))
      } else requestAnimationFrame(check)
    }
    requestAnimationFrame(check)
  }, text)
  await visit()
  const shownAt = await page.waitForFunction(() => (window as {shownAt?: number}).shownAt, null, {polling: 10})
  return Number(await shownAt.jsonValue())
}

async function firstVisit(browser: Browser, url: string) {
  const context = await browser.newContext({viewport: {width: 400, height: 760}})
  const page = await context.newPage()
  const time = await timeTo('make an app', page, () => page.goto(url, {waitUntil: 'commit'}))
  await context.close()
  return time
}

async function timesToHome(phone: Page, tile: string) {
  await phone.getByText(tile, {exact: true}).waitFor()
  const times: number[] = []
  for (let round = 0; round < rounds; round++) {
    const page = await phone.context().newPage()
    times.push(await timeTo(tile, page, () => page.goto(phone.url(), {waitUntil: 'commit'})))
    await page.close()
  }
  return times
}

/** The demo school with 60 tiles on a member's home screen and 30 apps in her menu. */
function crowdedSeed() {
  const screens = Array.from({length: 60}, (_, n) => `screen${n + 1}`)
  const apps = Array.from({length: 30}, (_, n) => `app${n + 1}`)
  const nora = uidOf('nora')
  return demoWith({
    [`/apps/${schoolID}/users/${nora}/portals`]: screens,
    [`/apps/${schoolID}/users/${nora}/tasks/done/customizeHomeScreen`]: true,
    ...Object.fromEntries(
      screens.map((screen, n) => [
        `/apps/${schoolID}/content/allPortals/metadata/${screen}`,
        {txtName: `Screen ${n + 1}`, icon: 'calendar', portalType: 'dynamic'},
      ]),
    ),
    ...Object.fromEntries(apps.map(app => [`/appsMetadata/${app}`, {name: `Club ${app}`, communityType: 'clubTeam'}])),
    ...Object.fromEntries(apps.map(app => [`/users/${nora}/appsJoined/${app}`, true])),
  })
}

/** Milliseconds from a tap on one device until another device of the same member shows the change. */
async function timeToOtherPhone(one: Page, other: Page) {
  for (const page of [one, other]) await page.getByRole('button', {name: 'Menu'}).click()
  await one.getByText('Remove a spot').click()
  await one.getByRole('button', {name: 'OK'}).click()
  const gone = other.evaluate(
    () =>
      new Promise<number>(resolve => {
        const menu = document.querySelector('[role=dialog]')
        const check = () =>
          menu?.textContent.includes('Fernwood Village') ? requestAnimationFrame(check) : resolve(Date.now())
        check()
      }),
  )
  const tapped = one.evaluate(
    () => new Promise<number>(resolve => document.addEventListener('click', () => resolve(Date.now()), true)),
  )
  await one.getByRole('dialog').getByText('Fernwood Village').click()
  return (await gone) - (await tapped)
}

/** Milliseconds from the next touch until the page shows the text. */
const timeFromTouch = (page: Page, text: string) =>
  page.evaluate(
    awaited =>
      new Promise<number>(resolve => {
        const start = (touch: Event) => {
          const check = () =>
            document.body.textContent.includes(awaited)
              ? setTimeout(() => resolve(performance.now() - touch.timeStamp))
              : requestAnimationFrame(check)
          check()
        }
        document.addEventListener('pointerdown', start, {capture: true, once: true})
      }),
    text,
  )

/** Measures operations on a thousand members: showing the list, and sending a notification to all of them. */
async function timesInGrownSchool(page: Page, origin: string) {
  await enter(page, 'creator@example.org')
  await button(page, 'Admin').click()
  const members = button(page, 'All members')
  await members.waitFor()
  const listed = timeFromTouch(page, 'Parent 1 Hill')
  await members.click()

  const body = JSON.stringify({email: 'creator@example.org', password, returnSecureToken: true})
  const signIn = `${origin}/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword?key=local`
  const {idToken} = await (await fetch(signIn, {method: 'POST', body})).json()
  const list = await listed
  const start = performance.now()
  await fetch(`${origin}/api/send-push-notification`, {
    method: 'POST',
    headers: {authorization: `Bearer ${idToken}`},
    body: JSON.stringify({databaseAppID: schoolID, title: 'No school today'}),
  })
  return {list, notification: performance.now() - start}
}

/**
 * Measures a returning member's start over a connection with the given round-trip time (ms): until the tiles appear,
 * and from the tap on a tile until its screen has content. Every round uses a new browser context that has only opened
 * the home screen before.
 */
async function timesOverSlowConnection(browser: Browser, url: string, proxy: {delay: number}, delay: number) {
  const device = await browser.newContext({viewport: {width: 400, height: 760}})
  const first = await device.newPage()
  await first.goto(url)
  await enter(first, 'member@example.org')
  await first.getByText('LUNCH').waitFor()
  await first.waitForFunction(() => Object.keys(localStorage).some(key => key.endsWith('reads-start')))
  const storageState = await device.storageState()
  await device.close()

  const times = {home: [] as number[], screen: [] as number[]}
  for (let round = 0; round < rounds; round++) {
    const context = await browser.newContext({viewport: {width: 400, height: 760}, storageState})
    const before = await context.newPage()
    await before.goto(url)
    await before.getByText('LUNCH').waitFor()
    await before.close()

    proxy.delay = delay
    const page = await context.newPage()
    times.home.push(await timeTo('LUNCH', page, () => page.goto(url, {waitUntil: 'commit'})))
    const shown = timeFromTouch(page, 'Monday')
    await page.getByText('LUNCH').click()
    times.screen.push(await shown)
    proxy.delay = 0
    await context.close()
  }
  return times
}

await mustBeLocal()
const web = await buildWeb()
const smallest = await buildSmallestPage()
const cleanups: (() => unknown)[] = []
const after = (end: () => unknown) => void cleanups.push(end)
const town = await openTown({after}, {web})
const plain = await openTown({after}, {web: smallest})
const browser = await chromium.launch({executablePath: findChromium()})
after(() => browser.close())

// Alternates between the two pages, so that a busy moment of the machine affects both.
const times = {smallest: [] as number[], first: [] as number[]}
for (let round = 0; round < rounds; round++) {
  times.smallest.push(await firstVisit(browser, plain.server.origin))
  times.first.push(await firstVisit(browser, town.server.origin))
}

const one = await town.phone()
await enter(one, 'member@example.org')
const home = await timesToHome(one, 'THIS WEEK')

const crowded = await openTown({after}, {web, seed: crowdedSeed()})
const busy = await crowded.phone()
await enter(busy, 'member@example.org')
const busyHome = await timesToHome(busy, 'SCREEN 1')

const other = await town.phone()
await enter(other, 'member@example.org')
const live = await timeToOtherPhone(one, other)

const grown = await openTown({after}, {web, seed: largeSchool()})
const office = await timesInGrownSchool(await grown.phone(), grown.server.origin)

const proxy = await latencyProxy(town.server.origin)
after(proxy.close)
const near = await timesOverSlowConnection(browser, proxy.origin, proxy, 100)
const far = await timesOverSlowConnection(browser, proxy.origin, proxy, 300)

const scripts = readFileSync(`${web}/index.html`, 'utf8').matchAll(/(?:src|href)="([^"]+\.js)"/g)
const size = Array.from(scripts, ([, file]) => readFileSync(web + file).length).reduce((sum, length) => sum + length)

const ms = (time: number) => `${time.toFixed(0)} ms`
const [small, first] = [median(times.smallest), median(times.first)]
console.table({
  'smallest page of the same tools': ms(small),
  'first screen': `${ms(first)}, ${(first / small).toFixed(2)} times the smallest page`,
  'code before the first screen': `${(size / 1e6).toFixed(2)} MB`,
  'home screen of a signed-in member': ms(median(home)),
  'the same with 60 tiles and 30 joined apps': ms(median(busyHome)),
  'list of 1,000 members with 150 messages each': ms(office.list),
  'a notification to all of them': ms(office.notification),
  "from a tap to the other phone's screen": ms(live),
  'home screen on a line of 100 ms': ms(median(near.home)),
  "from a touch to a screen's content there": ms(median(near.screen)),
  'home screen on a line of 300 ms': ms(median(far.home)),
  "from a touch to a screen's content over there": ms(median(far.screen)),
})
for (const end of cleanups.reverse()) await end()
