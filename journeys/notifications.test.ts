import {deepEqual, equal, match} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {editScheduledNotification} from './openAdmin.ts'
import {button, enter, openTown, until} from './phone.ts'

const tick = (page: Page, name: string) => page.getByRole('checkbox', {name, exact: true}).click()

const refusal = {times: 1, reply: {success: false, message: 'Out of order.'}}

test('a message to two groups reaches each of their members once, even after a refused attempt', async context => {
  const {phone, fault, sent} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await button(theo, 'Admin').click()
  await button(theo, 'Send notification').click()

  await theo.getByLabel('Message title').fill('Concert on Friday')
  await button(theo, 'Limit Recipients').click()
  await tick(theo, 'Limit to specific groups')
  await theo.getByText('zero members would receive this message').waitFor()
  await tick(theo, 'Choir')
  await tick(theo, 'Running Club')
  await theo.getByText('This message will send to 5 members').waitFor()

  await fault({endpoint: 'send-push-notification', ...refusal})
  await button(theo, 'Send').click()
  await theo.getByText('Out of order.').waitFor()
  await button(theo, 'OK').click()
  await button(theo, 'Send').click()
  await theo.getByText('any user who is in one of these groups: Choir, Running Club').waitFor()
  await button(theo, 'View Delivery Status').click()
  await theo.getByText('Concert on Friday').waitFor()
  await button(theo, 'Sent to 5 people').click()
  await theo.getByText('Groups: Choir, Running Club').waitFor()
  deepEqual((await sent('email')).map(({to}) => to).sort(), [
    'dan@example.org',
    'ivy@example.org',
    'lucia@example.org',
    'member@example.org',
    'priya@example.org',
  ])
})

test('a Wrenfield announcement isn’t repeated if its notification is refused and sent again', async context => {
  const {server, phone, fault} = await openTown(context)
  const priya = await phone()
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'Send notification').click()
  await priya.getByLabel('Message title').fill('Closed on Friday')
  await button(priya, 'Change Method').click()
  await tick(priya, 'Wrenfield announcement')
  await fault({endpoint: 'send-push-notification', ...refusal})
  await button(priya, 'Send').click()
  await priya.getByText('Out of order.').waitFor()
  await button(priya, 'OK').click()
  await button(priya, 'Send').click()
  await button(priya, 'View Delivery Status').click()
  await priya.getByText('Closed on Friday').waitFor()
  // This URL lists the requests to the cloud API. Only those for announcements contain `include_staff`.
  const requests = await (await fetch(`${server.origin}/local/requests`)).text()
  equal(requests.match(/include_staff/g)?.length, 1)
})

test('tapping "Send" while the AI is still writing sends the finished text', async context => {
  const {phone, fault, sent} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await button(theo, 'Admin').click()
  await button(theo, 'Send notification').click()
  await theo.getByLabel('Message title').fill('Concert on Friday')
  await theo.getByText('This message will send to').waitFor()
  await fault({endpoint: 'ai-general-respond-to-prompt', delay: 1000, reply: 'Doors open at six.'})
  await theo.getByText('Draft it for me').click()
  await button(theo, 'Send').click()
  await button(theo, 'View Delivery Status').waitFor()
  // The screen appears before the server has sent the e-mails.
  match((await until(async () => (await sent('email'))[0])).text, /Doors open at six/)
})

test('a scheduled notification is replaced only when its new version is accepted', async context => {
  const {phone, fault} = await openTown(context)
  const theo = await phone()
  await editScheduledNotification(theo, 'admin@example.org')
  await theo.getByLabel('Message title').fill('Library books, last call')

  await fault({endpoint: 'create-scheduled-notification', ...refusal})
  await theo.getByRole('button', {name: /^Send \w+day$/}).click()
  await theo.getByText('Out of order. The earlier version stays scheduled.').waitFor()
  await button(theo, 'OK').click()
  await theo.getByRole('button', {name: /^Send \w+day$/}).click()
  await button(theo, 'View Scheduled Notification').click()
  await theo.getByText('Library books, last call').waitFor()
  await theo.getByText('Library books, please').waitFor({state: 'detached'})
  await theo.getByText('There are 1 notification that').waitFor()
})

test('admins see only recipients they may write to, and can’t change a colleague’s message', async context => {
  const {phone, sent} = await openTown(context)
  const priya = await phone()
  await editScheduledNotification(priya, 'priya@example.org')
  await tick(priya, 'Running Club')
  equal(await priya.getByRole('checkbox', {name: /Teacher|Choir/}).count(), 0)
  await priya.getByRole('radio', {name: 'Send immediately'}).click()
  await tick(priya, 'Email')
  await button(priya, 'Send').click()
  await priya.getByText('You may only change what you scheduled yourself. The earlier version stays').waitFor()
  deepEqual(await sent('email'), [])
})

test('a phone number that is entered twice gets two text messages, and both are charged', async context => {
  const {phone, fault, sent} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await button(theo, 'Admin').click()
  await button(theo, 'Texting & calling').click()
  await button(theo, 'Send Bulk Message').click()
  await theo.getByLabel('Phone Numbers (U.S. only)').fill('(802) 555-0171, 12\n802-555-0171')
  await theo.getByText('1 invalid number will be skipped').waitFor()
  await theo.getByLabel('Message', {exact: true}).fill('Snow day!')

  await fault({endpoint: 'send-text-messages-and-phone-calls', ...refusal})
  await button(theo, 'Send to 2 numbers').click()
  await theo.getByText('Out of order.').waitFor()
  await button(theo, 'OK').click()
  await button(theo, 'Send to 2 numbers').click()
  await button(theo, 'Done').click()
  // The demo's school had 240.
  await theo.getByText('Phone Credits: 238').waitFor()
  deepEqual(
    (await sent('text')).map(({to}) => to),
    ['8025550171', '8025550171'],
  )
})
