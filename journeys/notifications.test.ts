import {deepEqual, equal, match} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown, until} from './phone.ts'

const tick = (page: Page, name: string) => page.getByRole('checkbox', {name, exact: true}).click()

const refusal = {times: 1, reply: {success: false, message: 'Out of order.'}}

test('a message to two groups reaches exactly the announced recipients, even after a refused attempt', async context => {
  const {phone, fault, sent} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').click()
  await button(page, 'Send notification').click()

  await page.getByLabel('Message title').fill('Concert on Friday')
  await button(page, 'Limit Recipients').click()
  await tick(page, 'Limit to specific groups')
  await page.getByText('zero members would receive this message').waitFor()
  await tick(page, 'Choir')
  await tick(page, 'Running Club')
  await page.getByText('This message will send to 5 members').waitFor()

  await fault({endpoint: 'send-push-notification', ...refusal})
  await button(page, 'Send').click()
  await page.getByText('Out of order.').waitFor()
  await button(page, 'OK').click()
  await button(page, 'Send').click()
  await page.getByText('any user who is in one of these groups: Choir, Running Club').waitFor()
  await button(page, 'View Delivery Status').click()
  await page.getByText('Concert on Friday').waitFor()
  await button(page, 'Sent to 5 people').click()
  await page.getByText('Groups: Choir, Running Club').waitFor()
  deepEqual((await sent('email')).map(({to}) => to).sort(), [
    'dan@example.org',
    'ivy@example.org',
    'lucia@example.org',
    'member@example.org',
    'priya@example.org',
  ])
})

test('sending a refused notification again doesn’t repeat the school’s announcement', async context => {
  const {server, phone, fault} = await openTown(context)
  const page = await phone()
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'Send notification').click()
  await page.getByLabel('Message title').fill('Closed on Friday')
  await button(page, 'Change Method').click()
  await tick(page, 'Wrenfield announcement')
  await fault({endpoint: 'send-push-notification', ...refusal})
  await button(page, 'Send').click()
  await page.getByText('Out of order.').waitFor()
  await button(page, 'OK').click()
  await button(page, 'Send').click()
  await button(page, 'View Delivery Status').click()
  await page.getByText('Closed on Friday').waitFor()
  const requests = await (await fetch(`${server.origin}/local/requests`)).text()
  equal(requests.match(/include_staff/g)?.length, 1)
})

test('a message is only sent once the AI has finished its text', async context => {
  const {phone, fault, sent} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').click()
  await button(page, 'Send notification').click()
  await page.getByLabel('Message title').fill('Concert on Friday')
  await page.getByText('This message will send to').waitFor()
  await fault({endpoint: 'ai-general-respond-to-prompt', delay: 1000, reply: 'Doors open at six.'})
  await page.getByText('Draft it for me').click()
  await button(page, 'Send').click()
  await button(page, 'View Delivery Status').waitFor()
  // The screen appears before the server has sent the e-mails.
  match((await until(async () => (await sent('email'))[0])).text, /Doors open at six/)
})

test('a scheduled notification is replaced only when its new version is accepted', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').click()
  await button(page, 'Scheduled notifications (1)').click()
  await button(page, 'Edit').click()
  await page.getByLabel('Message title').fill('Library books, last call')

  await fault({endpoint: 'create-scheduled-notification', ...refusal})
  await page.getByRole('button', {name: /^Send \w+day$/}).click()
  await page.getByText('Out of order. The earlier version stays scheduled.').waitFor()
  await button(page, 'OK').click()
  await page.getByRole('button', {name: /^Send \w+day$/}).click()
  await button(page, 'View Scheduled Notification').click()
  await page.getByText('Library books, last call').waitFor()
  await page.getByText('Library books, please').waitFor({state: 'detached'})
  await page.getByText('There are 1 notification that').waitFor()
})

test('a sender with limited recipients can’t select others, also when editing a colleague’s message', async context => {
  const {phone, sent} = await openTown(context)
  const page = await phone()
  await enter(page, 'priya@example.org')
  await button(page, 'Admin').click()
  await button(page, 'Scheduled notifications (1)').click()
  await button(page, 'Edit').click()
  await tick(page, 'Running Club')
  equal(await page.getByRole('checkbox', {name: /Teacher|Choir/}).count(), 0)
  await page.getByRole('radio', {name: 'Send immediately'}).click()
  await tick(page, 'Email')
  await button(page, 'Send').click()
  await page.getByText('You may only change what you scheduled yourself. The earlier version stays').waitFor()
  deepEqual(await sent('email'), [])
})

test('a phone number that is entered twice gets two text messages, and both are charged', async context => {
  const {phone, fault, sent} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').click()
  await button(page, 'Texting & calling').click()
  await button(page, 'Send Bulk Message').click()
  await page.getByLabel('Phone Numbers (U.S. only)').fill('(802) 555-0171, 12\n802-555-0171')
  await page.getByText('1 invalid number will be skipped').waitFor()
  await page.getByLabel('Message', {exact: true}).fill('Snow day!')

  await fault({endpoint: 'send-text-messages-and-phone-calls', ...refusal})
  await button(page, 'Send to 2 numbers').click()
  await page.getByText('Out of order.').waitFor()
  await button(page, 'OK').click()
  await button(page, 'Send to 2 numbers').click()
  await button(page, 'Done').click()
  await page.getByText('Phone Credits: 238').waitFor()
  deepEqual(
    (await sent('text')).map(({to}) => to),
    ['8025550171', '8025550171'],
  )
})
