import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown} from './phone.ts'

/** Goes on by Tab until that has the focus. */
async function tabTo(page: Page, name: string | RegExp) {
  const wanted = page.getByRole('button', {name}).or(page.getByRole('checkbox', {name})).and(page.locator(':focus'))
  for (let presses = 0; presses < 60; presses++) {
    await page.keyboard.press('Tab')
    if (await wanted.count()) return
  }
  assert.fail(`No key leads to “${name}”.`)
}

test('who has only keys gets past the first text of a screen, and writes in the next', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'creator@example.org')
  await button(page, 'Admin').click()
  await page.getByText('All screens').click()
  await page.getByRole('button', {name: 'Lunch'}).click()
  await button(page, 'Edit Content').press('Enter')
  await button(page, 'Done editing').waitFor()
  await tabTo(page, /^Move, copy or delete block 2/)
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('End')
  await page.keyboard.type(' Soup!')
  await tabTo(page, 'Done with this text')
  await page.keyboard.press('Enter')
  await page.getByText('Soup!').waitFor()
  await tabTo(page, /^Move, copy or delete block 3/)
})

test('who has only keys gets past the text of the banner', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').click()
  await button(page, 'Banner message').press('Enter')
  await page.getByText('Include an action button').waitFor()
  await tabTo(page, 'Include an action button')
})

test('who answers a refused sign-in by keys goes on in the form', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await page.getByText('Log into your account.').click()
  await page.getByLabel('Email Address').fill('member@example.org')
  await page.getByLabel('Password').fill('mapleholow')
  await page.getByLabel('Password').press('Enter')
  await page.getByRole('alertdialog', {name: 'Wrong password'}).and(page.locator(':focus')).waitFor()
  await page.keyboard.press('Escape')
  await page.getByLabel('Password').and(page.locator(':focus')).waitFor()
})
