import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown} from './phone.ts'

async function openScheduled(page: Page, email: string) {
  await enter(page, email)
  await button(page, 'Admin').click()
  await page.getByRole('button', {name: /^Scheduled notifications/}).click()
}

const send = (page: Page) => page.getByRole('button', {name: /^Send \w+day$/}).click()

test('an admin can’t overwrite or delete a notification whose latest changes they haven’t seen', async context => {
  const {phone} = await openTown(context)
  const [theo, marisol, marisolTablet] = [await phone(), await phone(), await phone()]
  await Promise.all([
    openScheduled(theo, 'admin@example.org'),
    openScheduled(marisol, 'creator@example.org'),
    openScheduled(marisolTablet, 'creator@example.org'),
  ])
  await button(marisolTablet, 'Delete').click()
  for (const page of [theo, marisol]) await button(page, 'Edit').click()
  await theo.getByLabel('Message title').fill('Library books, by Thursday')
  await send(theo)
  await theo.getByText('Notification scheduled!').waitFor()

  await marisol.getByText('somebody changed or deleted it').waitFor()
  await button(marisolTablet, '💥 Delete').click()
  await marisolTablet.getByText('somebody else changed or deleted it').waitFor()
  await button(marisolTablet, 'OK').click()
  await marisolTablet.getByText('Library books, by Thursday').waitFor()
  equal(await button(marisolTablet, 'Edit').count(), 1)
})

test('correcting a scheduled notification again over a slow connection leaves only the last version', async context => {
  const {phone, fault} = await openTown(context)
  const theo = await phone()
  await openScheduled(theo, 'admin@example.org')
  await button(theo, 'Edit').click()
  await theo.getByLabel('Message title').fill('Library boks')
  await fault({endpoint: 'create-scheduled-notification', delay: 3000, times: 1})
  await send(theo)
  await button(theo, 'View Scheduled Notification').click()
  await button(theo, 'Edit').last().click()
  await theo.getByLabel('Message title').fill('Library books!')
  await send(theo)
  await button(theo, 'View Scheduled Notification').click()
  await theo.getByText('Library books!').waitFor()
  equal(await theo.getByText(/^Library bo/).count(), 1)
})
