import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('a member logs in, opens a screen, reloads the page and signs out', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')

  await page.getByText('LUNCH').click()
  await page.getByText('Monday').waitFor()
  await page.getByRole('button', {name: 'Go back'}).last().click()

  await page.reload()
  await page.getByText('LUNCH').waitFor()

  await page.getByRole('button', {name: 'Menu'}).click()
  await page.getByText('Profile & preferences').click()
  await page.getByText('Sign out').click()
  await page.getByRole('alertdialog').getByText('Sign out', {exact: true}).click()
  await page.getByText('join an app').waitFor()
})
