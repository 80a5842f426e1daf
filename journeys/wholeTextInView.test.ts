import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Locator} from 'playwright-core'
import {button, demoWith, enter, openTown, until} from './phone.ts'

/** Simulates older versions of Safari, which can't fit a text field to its text. */
function simulateOldSafari() {
  const supports = CSS.supports.bind(CSS) as (...args: string[]) => boolean
  CSS.supports = (...args: string[]) => !args.join().includes('field-sizing') && supports(...args)
  addEventListener('DOMContentLoaded', () => {
    const style = document.createElement('style')
    style.textContent = 'textarea {field-sizing: fixed !important}'
    document.head.append(style)
  })
}

const isFullyVisible = (field: Locator) =>
  field.evaluate(({scrollHeight, clientHeight}) => scrollHeight - clientHeight < 4)

test('text fields grow with their text in older versions of Safari', async context => {
  const {ownPhone} = await openTown(context)
  // No other test reuses the page of `ownPhone`, so its scripts may be changed.
  const nora = await ownPhone()
  await nora.addInitScript(simulateOldSafari)
  await nora.reload()
  await enter(nora, 'member@example.org')
  await nora.getByText('PARENTS’ CHAT').click()
  await button(nora, 'New Message').click()
  const field = nora.getByPlaceholder('Write your message here')
  const height = async () => (await field.boundingBox())?.height ?? 0
  const emptyHeight = await height()
  await field.fill(Array.from({length: 7}, (_, n) => `Line ${n + 1}`).join('\n'))
  await until(() => isFullyVisible(field))
  await field.fill('Short')
  await until(async () => (await height()) <= emptyHeight)
  equal(await isFullyVisible(field), true)
})

test('a long word in a product’s name doesn’t push the price off the card', async context => {
  const name = '/connectedAccounts/acct_riverbend/products/prod_boat/name'
  const {phone} = await openTown(context, {seed: demoWith({[name]: 'Пожертвование на лодку'})})
  const nora = await phone({width: 360, height: 760})
  await enter(nora, 'member@example.org', 'Riverbend Rowing Club')
  await nora.getByText('CLUB KIT').click()
  const [price, checkOut] = [nora.getByText('Custom amount'), button(nora, 'Checkout').last()]
  await price.waitFor()
  const right = (element: Locator) => element.evaluate(shown => shown.getBoundingClientRect().right)
  equal(Math.round(await right(price)), Math.round(await right(checkOut)))
})

test('a long account type shrinks instead of breaking in the middle of a word', async context => {
  const type = '/apps/MapleHollowSchool/userAccountConfig/accountTypes/grandparent'
  const {phone} = await openTown(context, {seed: demoWith({[type]: {title: 'Grandparents', icon: 'people'}})})
  const visitor = await phone({width: 360, height: 740})
  await visitor.getByText('join an app').click()
  await visitor.getByText('Maple Hollow School').click()
  await button(visitor, 'Create account').click()
  const lines = await visitor.getByText('Grandparents').evaluate(label => {
    const letters = document.createRange()
    letters.selectNodeContents(label)
    return letters.getClientRects().length
  })
  equal(lines, 1)
})

test('at 400 % zoom, the page scrolls only vertically', async context => {
  const {ownPhone} = await openTown(context)
  const visitor = await ownPhone({viewport: {width: 1280, height: 800}})
  await visitor.getByText('Log into your account.').waitFor()
  const devTools = await visitor.context().newCDPSession(visitor)
  const zoomed = {width: 320, height: 200, deviceScaleFactor: 4, mobile: false}
  await devTools.send('Emulation.setDeviceMetricsOverride', zoomed)
  await visitor.waitForFunction(() => {
    const {scrollWidth, clientWidth, scrollHeight, clientHeight} = document.documentElement
    return clientWidth <= 320 && scrollWidth <= clientWidth && scrollHeight > clientHeight
  })
})
