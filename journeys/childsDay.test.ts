import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('a parent reads the entries of a child’s day, forms and a report', async context => {
  const {ownPhone, fault} = await openTown(context)
  const page = await ownPhone()
  // The demo's entries are spread over the day: in the morning, many of them are still in the future.
  const afternoon = Math.max(Date.now(), new Date().setHours(15, 0))
  context.mock.timers.enable({apis: ['Date'], now: afternoon})
  await page.clock.setSystemTime(afternoon)
  await enter(page, 'member@example.org', 'Otter Creek Elementary')
  await button(page, 'My children').click()
  await page.getByText('Jonah Whitfield').click()

  await button(page, 'View all forms (7)').click()
  await button(page, 'Preview Emergency Contacts').click()
  await page.getByText('• And if nobody answers?:').waitFor()
  await page.getByText('Not filled').waitFor()
  equal(await page.getByText('Checked against ID').count(), 0)
  await button(page, 'Done Previewing').click()

  const opened = page.waitForEvent('popup')
  await button(page, 'Open Permission: Creek Walk').click()
  await button(await opened, 'Send').click()
  await (await opened).getByText('Thank you').filter({visible: true}).first().waitFor()
  await (await opened).close()
  // Headless browsers don't fire this event when a tab comes to the front.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByText('Incomplete').waitFor({state: 'detached'})

  await button(page, 'Previous day').click()
  await page.getByText('Jonah napped for about 1h 30m').waitFor()
  // Entries of one day must never appear under the date of another day.
  await fault({endpoint: 'wf-fetch-own-child-daily-tracking', status: 500, times: 1})
  await button(page, 'Previous day').click()
  await page.getByText("That didn't load").waitFor()
  equal(await page.getByText('Jonah napped').count(), 0)
  await button(page, 'Try again').click()
  await page.getByText('Jonah napped for about 1h 30m').waitFor()
  await button(page, 'Jump to Today').click()
  await button(page, 'Next day').click()
  await page.getByText('✓ No events recorded on this day').waitFor()
  equal(await button(page, 'Next day').isDisabled(), true)

  await button(page, 'Preview Fall Conference').click()
  await page.getByText('Student: Jonah Whitfield').waitFor()
  await button(page, 'Pouring Water Teaches others').click()
  await page.getByText('Let your child pour the water at dinner.').waitFor()
})

test('a page that stayed open overnight offers the new day, and still opens the report of the day that it shows', async context => {
  const {ownPhone} = await openTown(context)
  const page = await ownPhone()
  const afternoon = new Date().setHours(15, 0)
  context.mock.timers.enable({apis: ['Date'], now: afternoon})
  await page.clock.install({time: afternoon})
  await page.reload()
  await enter(page, 'member@example.org', 'Otter Creek Elementary')
  await button(page, 'My children').click()
  await page.getByText('Jonah Whitfield').click()
  await button(page, 'View Full Daily Tracking Report').waitFor()
  equal(await button(page, 'Jump to Today').count(), 0)

  const hours = 16
  context.mock.timers.setTime(afternoon + hours * 3_600_000)
  await page.clock.fastForward(`${hours}:00:00`)
  await button(page, 'Jump to Today').waitFor()
  await button(page, 'View Full Daily Tracking Report').click()
  await page.frameLocator('iframe').getByText('nap').filter({visible: true}).first().waitFor()
})
