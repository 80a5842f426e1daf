import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('a member logs in, opens a screen, reloads the page and signs out', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')

  await nora.getByText('LUNCH').click()
  await nora.getByText('Monday').waitFor()
  await nora.getByRole('button', {name: 'Go back'}).last().click()

  await nora.reload()
  await nora.getByText('LUNCH').waitFor()

  await nora.getByRole('button', {name: 'Menu'}).click()
  await nora.getByText('Profile & preferences').click()
  await nora.getByText('Sign out').click()
  await nora.getByRole('alertdialog').getByText('Sign out', {exact: true}).click()
  await nora.getByText('join an app').waitFor()
})
