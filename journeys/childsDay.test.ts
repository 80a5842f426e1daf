import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('a parent reads the entries of a child’s day, forms and a report', async context => {
  const {ownPhone, fault} = await openTown(context)
  // `ownPhone` opens a page that no other test reuses. It is needed here, since this test changes the page's clock.
  const nora = await ownPhone()
  // The demo's entries are spread over the day: in the morning, many of them are still in the future.
  const afternoon = Math.max(Date.now(), new Date().setHours(15, 0))
  context.mock.timers.enable({apis: ['Date'], now: afternoon})
  await nora.clock.setSystemTime(afternoon)
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'My children').click()
  await nora.getByText('Jonah Whitfield').click()

  await button(nora, 'View all forms (7)').click()
  await button(nora, 'Preview Emergency Contacts').click()
  await nora.getByText('• And if nobody answers?:').waitFor()
  await nora.getByText('Not filled').waitFor()
  // Only people who work at the school may see this field.
  equal(await nora.getByText('Checked against ID').count(), 0)
  await button(nora, 'Done Previewing').click()

  const popup = nora.waitForEvent('popup')
  await button(nora, 'Open Permission: Creek Walk').click()
  await button(await popup, 'Send').click()
  await (await popup).getByText('Thank you').filter({visible: true}).first().waitFor()
  await (await popup).close()
  // Headless browsers don't fire this event when another tab comes to the front, or this one.
  for (const state of ['hidden', 'visible']) {
    await nora.evaluate(visibilityState => {
      Object.defineProperty(document, 'visibilityState', {value: visibilityState, configurable: true})
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)
  }
  await nora.getByText('Incomplete').waitFor({state: 'detached'})

  await button(nora, 'Previous day').click()
  await nora.getByText('Jonah napped for about 1h 30m').waitFor()
  // Entries of one day must never appear under the date of another day.
  await fault({endpoint: 'wf-fetch-own-child-daily-tracking', status: 500, times: 1})
  await button(nora, 'Previous day').click()
  await nora.getByText("That didn't load").waitFor()
  equal(await nora.getByText('Jonah napped').count(), 0)
  await button(nora, 'Try again').click()
  await nora.getByText('Jonah napped for about 1h 30m').waitFor()
  await button(nora, 'Jump to Today').click()
  await button(nora, 'Next day').click()
  await nora.getByText('✓ No events recorded on this day').waitFor()
  equal(await button(nora, 'Next day').isDisabled(), true)

  await button(nora, 'Preview Fall Conference').click()
  await nora.getByText('Student: Jonah Whitfield').waitFor()
  await button(nora, 'Pouring Water Teaches others').click()
  await nora.getByText('Let your child pour the water at dinner.').waitFor()
})

test('a page left open overnight still opens yesterday’s report, and offers a jump to today', async context => {
  const {ownPhone} = await openTown(context)
  const nora = await ownPhone()
  const afternoon = new Date().setHours(15, 0)
  context.mock.timers.enable({apis: ['Date'], now: afternoon})
  await nora.clock.install({time: afternoon})
  await nora.reload()
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'My children').click()
  await nora.getByText('Jonah Whitfield').click()
  await button(nora, 'View Full Daily Tracking Report').waitFor()
  equal(await button(nora, 'Jump to Today').count(), 0)

  const hours = 16
  context.mock.timers.setTime(afternoon + hours * 3_600_000)
  await nora.clock.fastForward(`${hours}:00:00`)
  await button(nora, 'Jump to Today').waitFor()
  await button(nora, 'View Full Daily Tracking Report').click()
  await nora.frameLocator('iframe').getByText('nap').filter({visible: true}).first().waitFor()
  await button(nora, 'Go back').last().click()

  // The links to forms have expired, too, so they are loaded again when the parent returns to this screen.
  const popup = nora.waitForEvent('popup')
  await button(nora, 'Open Permission: Creek Walk').click()
  await button(await popup, 'Send').waitFor()
})
