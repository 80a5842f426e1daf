import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

/** Goes on by Tab until the focus is on something of that name. */
async function tabTo(page: Page, name: string | RegExp) {
  const wanted = page.locator(':focus').and(page.getByRole('button', {name}).or(page.getByLabel(name)))
  for (let presses = 0; presses < 60; presses++) {
    await page.keyboard.press('Tab')
    if (await wanted.count()) return
  }
  assert.fail(`No key leads to “${name}”.`)
}

async function press(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) {
    await page.getByRole('button', {name}).last().waitFor()
    await tabTo(page, name)
    await page.keyboard.press('Enter')
  }
}

test('who has only keys writes in the middle of a screen, and in the middle of a list', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'creator@example.org')
  await press(page, 'Admin', 'All screens', 'Lunch', 'Edit Content')
  await button(page, 'Done editing').waitFor()
  await tabTo(page, /^Move, copy or delete block 3/)
  await page.keyboard.press('Shift+Tab')
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowRight', '!', '?']) await page.keyboard.press(key)
  await page.getByText('Mon!?day: tomato soup').waitFor()
  // The others can be reached again.
  await page.keyboard.press('Escape')
  await press(page, /^Move, copy or delete block 5/)
})

test('who has only keys changes the banner, and hears that it is there', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await press(page, 'Admin', 'Banner message')
  await page.getByText('Include an action button').waitFor()
  await tabTo(page, 'Text')
  await page.keyboard.type('Today: ')
  await press(page, 'Save')
  await page.getByRole('status').getByText('The banner message has been enabled.').waitFor()
})

test('who sends a wrong password by Enter goes on in its field', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await page.getByText('Log into your account.').click()
  await page.getByLabel('Email Address').fill('member@example.org')
  await page.getByLabel('Password').fill('mapleholow')
  await page.keyboard.press('Enter')
  await page.getByRole('alertdialog', {name: 'Wrong password'}).and(page.locator(':focus')).waitFor()
  await page.keyboard.press('Escape')
  await page.getByLabel('Password').and(page.locator(':focus')).waitFor()
})

test('who has only keys posts on a board, and the focus is back on what they began with', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await press(page, 'School Board', 'New post')
  await page.getByRole('dialog', {name: 'New post'}).waitFor()
  // Screen readers pass by the button that closes a sheet.
  await tabTo(page, 'Dismiss')
  await tabTo(page, 'Write your message here')
  await page.keyboard.type('Bake sale at noon')
  await press(page, /^\W*Post$/)
  await page.getByText('Bake sale at noon').filter({visible: true}).waitFor()
  await button(page, 'New post').and(page.locator(':focus')).waitFor()
})

test('who has only keys pays a bill, and hears that it is paid', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', 'Otter Creek Elementary')
  await press(page, 'Messages', 'New bill: $25.41', 'Invoice Due', 'Pay Now', 'Slide to confirm payment', /^Pay$/)
  await page.getByRole('status').getByText('$25.41 has been paid. Thank you!').waitFor()
})

test('who zooms in to four times the size scrolls up and down, and not sideways', async context => {
  const {ownPhone} = await openTown(context)
  const page = await ownPhone({viewport: {width: 1280, height: 800}})
  await page.getByText('Log into your account.').waitFor()
  const engine = await page.context().newCDPSession(page)
  const zoomed = {width: 320, height: 200, deviceScaleFactor: 4, mobile: false}
  await engine.send('Emulation.setDeviceMetricsOverride', zoomed)
  await page.waitForFunction(() => {
    const {scrollWidth, clientWidth, scrollHeight, clientHeight} = document.documentElement
    return clientWidth <= 320 && scrollWidth <= clientWidth && scrollHeight > clientHeight
  })
})

test('who has only keys asks for more options, and goes on with the first of them', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await press(page, 'Admin', 'Send notification', 'Limit Recipients')
  await page.getByText('Select an option below').and(page.locator(':focus')).waitFor()
  await page.keyboard.press('Tab')
  await page.getByRole('checkbox', {name: 'Limit to specific account types'}).and(page.locator(':focus')).waitFor()
})

test('who has only keys answers what the seller asks, and pays', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', 'Otter Creek Elementary')
  await press(page, 'OTTER SHOP')
  await button(page, 'Checkout').first().press('Enter')
  await page.locator(':focus', {hasText: 'Size'}).waitFor()
  for (const key of ['Tab', 'Enter', 'ArrowDown', 'Enter', 'Tab', 'Enter']) await page.keyboard.press(key)
  await page.getByRole('dialog').frameLocator('iframe').getByText('Otter Hoodie').first().waitFor()
})

test('who can’t see a chat of several people hears who of them speaks', async context => {
  const [nora, theo, dan] = [uidOf('nora'), uidOf('theo'), uidOf('dan')]
  const now = Date.now()
  const thread = {
    [now - 9]: {message: 'Who drives?', sender: theo, timestamp: new Date(now - 9).toISOString()},
    [now]: {message: 'I do.', sender: dan, timestamp: new Date(now).toISOString()},
  }
  const school = '/apps/MapleHollowSchool'
  const seed = demoWith({
    [`${school}/chats/trip`]: {members: {[nora]: true, [theo]: true, [dan]: true}, thread},
    [`${school}/users/${nora}/notifications/all/-Ozzz`]: {title: 'Dan Okafor', body: 'I do.', chat: 'trip'},
  })
  const {phone} = await openTown(context, {seed})
  const page = await phone()
  await enter(page, 'member@example.org')
  await button(page, 'Messages').press('Enter')
  await page.getByRole('button').filter({hasText: 'I do.'}).press('Enter')
  await page.getByText('Theo Lindqvist: ').waitFor({state: 'attached'})
  await page.getByText('Dan Okafor: ').waitFor({state: 'attached'})
})
