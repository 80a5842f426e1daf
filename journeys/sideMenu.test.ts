import assert from 'node:assert/strict'
import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('a member switches to another app in the menu, and removes one from the list', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  const menu = nora.getByRole('dialog')
  const openMenu = () => nora.getByRole('button', {name: 'Menu'}).click()

  await enter(nora, 'member@example.org')
  await openMenu()
  await menu.getByText('Riverbend Rowing Club').click()
  await nora.getByText('TRAINING').waitFor()
  // All screens of the previous app have been closed.
  assert.equal(await nora.locator('main').count(), 1)

  await openMenu()
  await menu.getByText('Remove a spot').click()
  await nora.getByRole('button', {name: 'OK'}).click()
  await menu.getByText('Fernwood Village').click()
  await menu.getByText('Fernwood Village').waitFor({state: 'detached'})

  await nora.reload()
  await nora.getByText('TRAINING').waitFor()
  await openMenu()
  await menu.getByText('Maple Hollow School').waitFor()
  assert.equal(await menu.getByText('Fernwood Village').count(), 0)
})
