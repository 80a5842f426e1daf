import {mkdirSync, readFileSync, writeFileSync} from 'node:fs'
import {type Browser, chromium, type Page} from 'playwright-core'
import {button, demoWith, enter, openTown} from '../journeys/phone.ts'
import {password, uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {buildWeb} from './buildWeb.ts'
import {findChromium} from './chromium.ts'
import {largeSchool} from './largeSchool.ts'
import {latencyProxy} from './latencyProxy.ts'
import {mustUseLocalBackend} from './mustUseLocalBackend.ts'
import {runOrExit} from './shell.ts'

const rounds = 15

/** Builds a page that shows only one text. Its load time is what Expo and React Native need for any page. */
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
  await runOrExit('expo', ['export', '--platform', 'web', '--output-dir', '../web'], {env: {CI: '1'}, cwd: source})
  return 'dist/smallest/web'
}

const median = (times: number[]) => times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)] ?? Number.NaN

/** Loads a page by calling `visit`. Returns the milliseconds until the page shows the text. */
async function timeTo(text: string, page: Page, visit: () => Promise<unknown>) {
  await page.addInitScript(expectedText => {
    const check = () => {
      if (document.body?.textContent.includes(expectedText)) {
        // The next task runs after the frame with the text has been drawn.
        requestAnimationFrame(() => setTimeout(() => Object.assign(window, {shownAt: performance.now()})))
      } else requestAnimationFrame(check)
    }
    requestAnimationFrame(check)
  }, text)
  await visit()
  const shownAt = await page.waitForFunction(() => (window as {shownAt?: number}).shownAt, null, {polling: 10})
  return Number(await shownAt.jsonValue())
}

/** How long the first screen takes in a browser that has never opened the page. */
async function firstVisit(browser: Browser, url: string) {
  const context = await browser.newContext({viewport: {width: 400, height: 760}})
  const page = await context.newPage()
  const time = await timeTo('make an app', page, () => page.goto(url, {waitUntil: 'commit'}))
  await context.close()
  return time
}

/** How long a signed-in member's home screen takes in new tabs. */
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

/** Milliseconds from a tap on one phone until another phone of the same member shows the change: a removed app. */
async function timeToOtherPhone(phone: Page, otherPhone: Page) {
  for (const page of [phone, otherPhone]) await page.getByRole('button', {name: 'Menu'}).click()
  await phone.getByText('Remove a spot').click()
  await phone.getByRole('button', {name: 'OK'}).click()
  const removedAt = otherPhone.evaluate(
    () =>
      new Promise<number>(resolve => {
        const menu = document.querySelector('[role=dialog]')
        const check = () =>
          menu?.textContent.includes('Fernwood Village') ? requestAnimationFrame(check) : resolve(Date.now())
        check()
      }),
  )
  const tappedAt = phone.evaluate(
    () => new Promise<number>(resolve => document.addEventListener('click', () => resolve(Date.now()), true)),
  )
  await phone.getByRole('dialog').getByText('Fernwood Village').click()
  return (await removedAt) - (await tappedAt)
}

/** Milliseconds from the next touch until the page shows the text. */
const timeFromTouch = (page: Page, text: string) =>
  page.evaluate(
    expectedText =>
      new Promise<number>(resolve => {
        const start = (touch: Event) => {
          const check = () =>
            document.body.textContent.includes(expectedText)
              ? setTimeout(() => resolve(performance.now() - touch.timeStamp))
              : requestAnimationFrame(check)
          check()
        }
        document.addEventListener('pointerdown', start, {capture: true, once: true})
      }),
    text,
  )

/** Measures two things in a school with a thousand members: showing their list, and sending a notification to all. */
async function timesInLargeSchool(page: Page, origin: string) {
  // `enter` logs in and opens the school's app.
  await enter(page, 'creator@example.org')
  await button(page, 'Admin').click()
  const members = button(page, 'All members')
  await members.waitFor()
  const listed = timeFromTouch(page, 'Parent 1 Hill')
  await members.click()
  const list = await listed

  const body = JSON.stringify({email: 'creator@example.org', password, returnSecureToken: true})
  const signIn = `${origin}/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword?key=local`
  const {idToken} = await (await fetch(signIn, {method: 'POST', body})).json()
  const start = performance.now()
  await fetch(`${origin}/api/send-push-notification`, {
    method: 'POST',
    headers: {authorization: `Bearer ${idToken}`},
    body: JSON.stringify({databaseAppID: schoolID, title: 'No school today'}),
  })
  return {list, notification: performance.now() - start}
}

/**
 * Measures how a returning member starts the app over a slow connection. `delay` is its round-trip time, in ms. The
 * results are the times until the home screen appears, and from a tap on a tile until its screen has content. Every
 * round uses a new browser context that has only opened the home screen before.
 */
async function timesOverSlowConnection(browser: Browser, url: string, proxy: {delay: number}, delay: number) {
  const device = await browser.newContext({viewport: {width: 400, height: 760}})
  const firstPage = await device.newPage()
  await firstPage.goto(url)
  await enter(firstPage, 'member@example.org')
  await firstPage.getByText('LUNCH').waitFor()
  // The app remembers which data it has read at the start, so that the next start can prefetch it.
  await firstPage.waitForFunction(() => Object.keys(localStorage).some(key => key.endsWith('reads-start')))
  const storageState = await device.storageState()
  await device.close()

  const times = {home: [] as number[], screen: [] as number[]}
  for (let round = 0; round < rounds; round++) {
    const context = await browser.newContext({viewport: {width: 400, height: 760}, storageState})
    const warmUpPage = await context.newPage()
    await warmUpPage.goto(url)
    await warmUpPage.getByText('LUNCH').waitFor()
    await warmUpPage.close()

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

await mustUseLocalBackend()
const web = await buildWeb()
const smallest = await buildSmallestPage()
const cleanups: (() => unknown)[] = []
// `openTown` is made for tests, and uses their `after` to close its server.
const after = (end: () => unknown) => void cleanups.push(end)
const town = await openTown({after}, {web})
const smallestTown = await openTown({after}, {web: smallest})
const browser = await chromium.launch({executablePath: findChromium()})
after(() => browser.close())

// Alternates between the two pages, so that a busy moment of the machine affects both.
const times = {smallest: [] as number[], first: [] as number[]}
for (let round = 0; round < rounds; round++) {
  times.smallest.push(await firstVisit(browser, smallestTown.server.origin))
  times.first.push(await firstVisit(browser, town.server.origin))
}

const phone = await town.phone()
await enter(phone, 'member@example.org')
const home = await timesToHome(phone, 'THIS WEEK')

const crowded = await openTown({after}, {web, seed: crowdedSeed()})
const crowdedPhone = await crowded.phone()
await enter(crowdedPhone, 'member@example.org')
const crowdedHome = await timesToHome(crowdedPhone, 'SCREEN 1')

const otherPhone = await town.phone()
await enter(otherPhone, 'member@example.org')
const liveChange = await timeToOtherPhone(phone, otherPhone)

const large = await openTown({after}, {web, seed: largeSchool()})
const office = await timesInLargeSchool(await large.phone(), large.server.origin)

const proxy = await latencyProxy(town.server.origin)
after(proxy.close)
const at100ms = await timesOverSlowConnection(browser, proxy.origin, proxy, 100)
const at300ms = await timesOverSlowConnection(browser, proxy.origin, proxy, 300)

const scripts = readFileSync(`${web}/index.html`, 'utf8').matchAll(/(?:src|href)="([^"]+\.js)"/g)
const size = Array.from(scripts, ([, file]) => readFileSync(web + file).length).reduce((sum, length) => sum + length)

const ms = (time: number) => `${time.toFixed(0)} ms`
const [small, first] = [median(times.smallest), median(times.first)]
console.table({
  'smallest page of the same tools': ms(small),
  'first screen': `${ms(first)}, ${(first / small).toFixed(2)} times the smallest page`,
  'code before the first screen': `${(size / 1e6).toFixed(2)} MB`,
  'home screen of a signed-in member': ms(median(home)),
  'the same with 60 tiles and 30 joined apps': ms(median(crowdedHome)),
  'list of 1,000 members with 150 messages each': ms(office.list),
  'a notification to all of them': ms(office.notification),
  "from a tap to the other phone's screen": ms(liveChange),
  'home screen with a latency of 100 ms': ms(median(at100ms.home)),
  "from a tap to a screen's content, 100 ms": ms(median(at100ms.screen)),
  'home screen with a latency of 300 ms': ms(median(at300ms.home)),
  "from a tap to a screen's content, 300 ms": ms(median(at300ms.screen)),
})
for (const end of cleanups.reverse()) await end()
