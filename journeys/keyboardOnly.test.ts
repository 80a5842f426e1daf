import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

/** Presses Tab until an element of that name has the focus. */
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

test('with the keyboard, text can be typed in the middle of a screen’s content', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'creator@example.org')
  await press(page, 'Admin', 'All screens', 'Lunch', 'Edit Content')
  await button(page, 'Done editing').waitFor()
  await tabTo(page, /^Move, copy or delete block 3/)
  await page.keyboard.press('Shift+Tab')
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowRight', '!', '?']) await page.keyboard.press(key)
  await page.getByText('Mon!?day: tomato soup').waitFor()
  // Escape leaves the text, so that Tab reaches other blocks again.
  await page.keyboard.press('Escape')
  await press(page, /^Move, copy or delete block 5/)
})

test('with the keyboard, the banner can be changed, and the confirmation is announced', async context => {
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

test('after a wrong password, the focus returns to the password field', async context => {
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

test('with the keyboard, a member can post on a board, and the focus returns to the button', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await press(page, 'School Board', 'New post')
  await page.getByRole('dialog', {name: 'New post'}).waitFor()
  // Screen readers need this button to close the sheet.
  await tabTo(page, 'Dismiss')
  await tabTo(page, 'Write your message here')
  await page.keyboard.type('Bake sale at noon')
  await press(page, /^\W*Post$/)
  await page.getByText('Bake sale at noon').filter({visible: true}).waitFor()
  await button(page, 'New post').and(page.locator(':focus')).waitFor()
})

test('with the keyboard, a bill can be paid, and the payment is announced', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', 'Otter Creek Elementary')
  await press(page, 'Messages', 'New bill: $25.41', 'Invoice Due', 'Pay Now', 'Slide to confirm payment', /^Pay$/)
  await page.getByRole('status').getByText('$25.41 has been paid. Thank you!').waitFor()
})

test('at 400 % zoom, the page scrolls only vertically', async context => {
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

test('opening more options moves the focus to them', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await press(page, 'Admin', 'Send notification', 'Limit Recipients')
  await page.getByText('Select an option below').and(page.locator(':focus')).waitFor()
  await page.keyboard.press('Tab')
  await page.getByRole('checkbox', {name: 'Limit to specific account types'}).and(page.locator(':focus')).waitFor()
})

test('with the keyboard, a buyer can answer the seller’s questions and reach the payment page', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', 'Otter Creek Elementary')
  await press(page, 'OTTER SHOP')
  await button(page, 'Checkout').first().press('Enter')
  await page.locator(':focus', {hasText: 'Size'}).waitFor()
  for (const key of ['Tab', 'Enter', 'ArrowDown', 'Enter', 'Tab', 'Enter']) await page.keyboard.press(key)
  await page.getByRole('dialog').frameLocator('iframe').getByText('Otter Hoodie').first().waitFor()
})

test('in group chats, screen readers announce each message with its sender', async context => {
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
