import assert from 'node:assert/strict'
import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('a member switches to another app in the menu, and removes one from the list', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  const menu = page.getByRole('dialog')
  const openMenu = () => page.getByRole('button', {name: 'Menu'}).click()

  await enter(page, 'member@example.org')
  await openMenu()
  await menu.getByText('Riverbend Rowing Club').click()
  await page.getByText('TRAINING').waitFor()
  // No screen of the previous app is left below.
  assert.equal(await page.locator('main').count(), 1)

  await openMenu()
  await menu.getByText('Remove a spot').click()
  await page.getByRole('button', {name: 'OK'}).click()
  await menu.getByText('Fernwood Village').click()
  await menu.getByText('Fernwood Village').waitFor({state: 'detached'})

  await page.reload()
  await page.getByText('TRAINING').waitFor()
  await openMenu()
  await menu.getByText('Maple Hollow School').waitFor()
  assert.equal(await menu.getByText('Fernwood Village').count(), 0)
})
