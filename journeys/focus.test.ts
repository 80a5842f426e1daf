import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown, until} from './phone.ts'

/** Waits until any element has the focus. If none had it, keyboard users would start again at the top of the page. */
const untilFocused = (page: Page) => page.waitForFunction(() => document.activeElement !== document.body)

test('going back restores the focus', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByRole('button', {name: 'Lunch'}).press('Enter')
  await nora.getByText('Everything is cooked here').waitFor()
  await nora.getByRole('button', {name: 'Go back'}).last().press('Enter')
  await nora.locator(':focus', {hasText: 'LUNCH'}).waitFor()
})

test('the focus isn’t lost when a message is deleted with the keyboard', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByRole('button', {name: 'Messages'}).press('Enter')
  await button(nora, 'Delete messages').press('Enter')
  await button(nora, 'Delete Harvest Fair on Saturday').press('Enter')
  await button(nora, 'Delete Harvest Fair on Saturday').waitFor({state: 'detached'})
  await untilFocused(nora)
})

test('the focus isn’t lost when something is deleted after a confirmation', async context => {
  const {phone} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await button(theo, 'Admin').press('Enter')
  await theo.getByRole('button', {name: 'Scheduled notifications'}).press('Enter')
  await button(theo, 'Delete').press('Enter')
  await button(theo, '💥 Delete').press('Enter')
  await theo.getByText('Library books, please').waitFor({state: 'detached'})
  await untilFocused(theo)
})

test('closing the block menu with Escape returns the focus to its button', async context => {
  const {phone} = await openTown(context)
  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await marisol.getByText('All screens').click()
  await marisol.getByRole('button', {name: 'Lunch'}).click()
  await button(marisol, 'Edit Content').click()
  const add = button(marisol, 'Add below').nth(2)
  // The menu opens slowly the first time, since its code is loaded then. Both times, the focus must return.
  for (const _ of ['slowly', 'at once']) {
    await add.press('Enter')
    await marisol.locator(':focus', {hasText: 'What would you like to add?'}).waitFor()
    await marisol.keyboard.press('Escape')
    await add.waitFor()
    // Either the button has the focus, or an element around it that contains no other "Add below" button.
    await until(() =>
      add.evaluate(addButton => {
        const focused = document.activeElement
        return focused?.contains(addButton) && focused.querySelectorAll('[aria-label="Add below"]').length < 2
      }),
    )
  }
  const last = button(marisol, 'Add a block')
  await last.press('Enter')
  await marisol.locator(':focus', {hasText: 'What would you like to add?'}).waitFor()
  await marisol.keyboard.press('Escape')
  await last.and(marisol.locator(':focus')).waitFor()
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
