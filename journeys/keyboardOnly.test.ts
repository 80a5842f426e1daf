import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

/** Presses Tab until an element of that name has the focus. */
async function tabTo(page: Page, name: string | RegExp) {
  const target = page.locator(':focus').and(page.getByRole('button', {name}).or(page.getByLabel(name)))
  for (let presses = 0; presses < 60; presses++) {
    await page.keyboard.press('Tab')
    if (await target.count()) return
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
  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await press(marisol, 'Admin', 'All screens', 'Lunch', 'Edit Content')
  await button(marisol, 'Done editing').waitFor()
  await tabTo(marisol, /^Move, copy or delete block 3/)
  await marisol.keyboard.press('Shift+Tab')
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowRight', '!', '?']) await marisol.keyboard.press(key)
  await marisol.getByText('Mon!?day: tomato soup').waitFor()
  // Escape leaves the text, so that Tab reaches other blocks again.
  await marisol.keyboard.press('Escape')
  await press(marisol, /^Move, copy or delete block 5/)
})

test('with the keyboard, the banner can be changed, and the confirmation is announced', async context => {
  const {phone} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await press(theo, 'Admin', 'Banner message')
  await theo.getByText('Include an action button').waitFor()
  await tabTo(theo, 'Text')
  await theo.keyboard.type('Today: ')
  await press(theo, 'Save')
  await theo.getByRole('status').getByText('The banner message has been enabled.').waitFor()
})

test('after a wrong password, the focus returns to the password field', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await nora.getByText('Log into your account.').click()
  await nora.getByLabel('Email Address').fill('member@example.org')
  await nora.getByLabel('Password').fill('mapleholow')
  await nora.keyboard.press('Enter')
  await nora.getByRole('alertdialog', {name: 'Wrong password'}).and(nora.locator(':focus')).waitFor()
  await nora.keyboard.press('Escape')
  await nora.getByLabel('Password').and(nora.locator(':focus')).waitFor()
})

test('with the keyboard, a member can post on a board, and the focus returns to the button', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await press(nora, 'School Board', 'New post')
  await nora.getByRole('dialog', {name: 'New post'}).waitFor()
  // Screen readers need this button to close the sheet.
  await tabTo(nora, 'Dismiss')
  await tabTo(nora, 'Write your message here')
  await nora.keyboard.type('Bake sale at noon')
  await press(nora, /^\W*Post$/)
  await nora.getByText('Bake sale at noon').filter({visible: true}).waitFor()
  await button(nora, 'New post').and(nora.locator(':focus')).waitFor()
})

test('with the keyboard, a bill can be paid, and the payment is announced', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await press(nora, 'Messages', 'New bill: $25.41', 'Invoice Due', 'Pay Now', 'Slide to confirm payment', /^Pay$/)
  await nora.getByRole('status').getByText('$25.41 has been paid. Thank you!').waitFor()
})

test('at 400 % zoom, the page scrolls only vertically', async context => {
  const {ownPhone} = await openTown(context)
  const visitor = await ownPhone({viewport: {width: 1280, height: 800}})
  await visitor.getByText('Log into your account.').waitFor()
  const engine = await visitor.context().newCDPSession(visitor)
  const zoomed = {width: 320, height: 200, deviceScaleFactor: 4, mobile: false}
  await engine.send('Emulation.setDeviceMetricsOverride', zoomed)
  await visitor.waitForFunction(() => {
    const {scrollWidth, clientWidth, scrollHeight, clientHeight} = document.documentElement
    return clientWidth <= 320 && scrollWidth <= clientWidth && scrollHeight > clientHeight
  })
})

test('opening more options moves the focus to them', async context => {
  const {phone} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await press(theo, 'Admin', 'Send notification', 'Limit Recipients')
  await theo.getByText('Select an option below').and(theo.locator(':focus')).waitFor()
  await theo.keyboard.press('Tab')
  await theo.getByRole('checkbox', {name: 'Limit to specific account types'}).and(theo.locator(':focus')).waitFor()
})

test('with the keyboard, a buyer can answer the seller’s questions and reach the payment page', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await press(nora, 'OTTER SHOP')
  await button(nora, 'Checkout').first().press('Enter')
  await nora.locator(':focus', {hasText: 'Size'}).waitFor()
  for (const key of ['Tab', 'Enter', 'ArrowDown', 'Enter', 'Tab', 'Enter']) await nora.keyboard.press(key)
  await nora.getByRole('dialog').frameLocator('iframe').getByText('Otter Hoodie').first().waitFor()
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
  const noraPhone = await phone()
  await enter(noraPhone, 'member@example.org')
  await button(noraPhone, 'Messages').press('Enter')
  await noraPhone.getByRole('button').filter({hasText: 'I do.'}).press('Enter')
  await noraPhone.getByText('Theo Lindqvist: ').waitFor({state: 'attached'})
  await noraPhone.getByText('Dan Okafor: ').waitFor({state: 'attached'})
})
