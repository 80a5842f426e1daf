import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('the browser goes back through the screens and forward again, and closes what covers them first', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  const menu = page.getByText('Profile & preferences')

  await page.getByText('LUNCH').click()
  await page.getByText('Monday').waitFor()
  await page.goBack()
  await page.getByText('Monday').waitFor({state: 'detached'})
  await page.goForward()
  await page.getByText('Monday').waitFor()
  await page.getByRole('button', {name: 'Go back'}).last().click()
  await page.getByText('Monday').waitFor({state: 'detached'})

  await page.getByRole('button', {name: 'Menu'}).click()
  await menu.waitFor()
  await page.goBack()
  await menu.waitFor({state: 'detached'})

  await page.getByRole('button', {name: 'Customize'}).click()
  await page.getByText('Add to Your Home Screen').click()
  await page.getByRole('button', {name: 'Dismiss'}).waitFor()
  await page.goBack()
  await page.getByRole('button', {name: 'Dismiss'}).waitFor({state: 'detached'})

  await page.goBack()
  await page.waitForFunction(() => history.state === null)
  await page.getByText('LUNCH').waitFor()
  await page.goBack()
  equal(page.url(), 'about:blank')
})
