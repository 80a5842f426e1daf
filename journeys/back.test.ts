import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('the browser goes back through the screens and forward again, and closes what covers them first', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  const menu = page.getByText('Profile & preferences')

  const thisWeek = page.getByText('Harvest Fair', {exact: true})
  const lunch = page.getByText('This week’s kitchen')
  await page.getByText('THIS WEEK').click()
  await page.getByText('What’s for lunch?').click()
  await lunch.waitFor()
  await page.goBack()
  await thisWeek.waitFor()
  await page.goBack()
  await thisWeek.waitFor({state: 'detached'})
  await page.goForward()
  await thisWeek.waitFor()
  await page.goForward()
  await lunch.waitFor()
  await page.getByRole('button', {name: 'Go back'}).last().click()
  await thisWeek.waitFor()
  await page.goBack()
  await thisWeek.waitFor({state: 'detached'})

  await page.getByRole('button', {name: 'Menu'}).click()
  await menu.waitFor()
  await page.goBack()
  await menu.waitFor({state: 'detached'})

  await page.getByRole('button', {name: 'Customize'}).click()
  await page.getByText('Add to Your Home Screen').click()
  const sheet = page.getByText('Add more to your home screen!')
  await sheet.waitFor()
  await page.goBack()
  await sheet.waitFor({state: 'detached'})
  await page.goBack()
  await page.getByRole('button', {name: 'Customize'}).waitFor()

  await page.goBack()
  await page.waitForFunction(() => history.state === null)
  await page.getByText('LUNCH').waitFor()
  await page.goBack()
  equal(page.url(), 'about:blank')
})

test('the second tap of somebody who taps everything twice changes nothing', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  // Where this one was, the inbox has its way back.
  await page.getByRole('button', {name: 'Messages'}).dblclick()
  await page.getByText('Picture day on Wednesday').click()
  await page.getByRole('button', {name: 'Reply'}).waitFor()
  await page.getByRole('button', {name: 'Go back'}).last().dblclick()
  await page.getByRole('button', {name: 'Menu'}).dblclick()
  await page.getByText('Profile & preferences').click()
  await page.getByText('My profile').waitFor()
})
