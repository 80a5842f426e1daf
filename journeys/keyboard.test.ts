import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import demo from '../server/seeds/demo.ts'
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

/** Moves the focus to each of these buttons with Tab, and presses Enter there. */
async function press(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) {
    await page.getByRole('button', {name}).last().waitFor()
    await tabTo(page, name)
    await page.keyboard.press('Enter')
  }
}

/** The demo, with a member who has joined ten more apps. Texts for members call apps "spots". */
function seedWithManySpots(email: string) {
  const uid = demo.accounts.find(account => account.email === email)?.uid
  const spots = Array.from({length: 10}, (_, n) => n)
  return demoWith({
    ...Object.fromEntries(spots.map(n => [`/appsMetadata/Spot${n}`, {name: `Spot ${n}`, hideInVantilo: true}])),
    ...Object.fromEntries(spots.map(n => [`/users/${uid}/appsJoined/Spot${n}`, true])),
  })
}

test('with the keyboard, removing all spots can be canceled, and only “Remove All” removes them', async context => {
  const email = 'member@example.org'
  const {phone} = await openTown(context, {seed: seedWithManySpots(email)})
  const nora = await phone()
  const pressKeys = async (...keys: string[]) => {
    for (const key of keys) await nora.keyboard.press(key)
  }
  const untilFocusIsOn = (text: string) => nora.locator(':focus', {hasText: text}).waitFor()
  // Keys that are pressed before the dialog has the focus would get lost.
  const untilDialogOpens = (name: string) => {
    const question = nora.getByRole('alertdialog', {name})
    return question.and(nora.locator(':focus, :focus-within')).waitFor()
  }

  await enter(nora, email)
  await nora.getByRole('button', {name: 'Menu'}).press('Enter')
  await nora.getByText('Remove a spot').press('Enter')
  await untilDialogOpens("Let's clean up!")
  await pressKeys('Escape')

  const removeAll = nora.getByText('Remove all spots')
  await removeAll.press('Enter')
  await untilDialogOpens('Remove all spots?')
  await pressKeys('Enter', 'Enter', 'Space', 'Escape')
  await nora.getByRole('alertdialog').waitFor({state: 'detached'})
  await nora.getByText('Spot 0').waitFor()

  // The focus has returned to the button that opened the dialog.
  await untilFocusIsOn('Remove all spots')
  await pressKeys('Enter')
  await untilDialogOpens('Remove all spots?')
  await pressKeys('Tab')
  await untilFocusIsOn('Remove All')
  await pressKeys('Enter')
  await nora.getByText('Spot 0').waitFor({state: 'detached'})
})

test('keyboard users are told how to move a tile', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByRole('button', {name: 'Lunch'}).waitFor()
  await button(nora, 'Customize').press('Enter')
  await nora.getByText('Hold & drag to reorder').waitFor()
  await button(nora, 'Remove This Week').waitFor()
  // Accepts any visible help: a text about keys, or buttons that move the tile.
  const expected = nora.getByText(/\b(alt|arrow|keys?)\b/i)
  const help = expected.or(nora.getByRole('button', {name: /^move\b/i})).filter({visible: true})
  for (let presses = 0; presses < 12 && !(await help.count()); presses++) await nora.keyboard.press('Tab')
  assert(await help.count(), 'Nothing says which keys move a tile.')
})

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
  await press(nora, 'Messages', 'New invoice: $25.41', 'Invoice Due', 'Pay Now', 'Slide to confirm payment', /^Pay$/)
  await nora.getByRole('status').getByText('$25.41 has been paid. Thank you!').waitFor()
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
