import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {editScheduledNotification} from './openAdmin.ts'
import {button, enter, openTown, until} from './phone.ts'
import {openRecords} from './records.ts'

async function composeTextMessage(page: Page, message: string) {
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').click()
  await button(page, 'Texting & calling').click()
  await button(page, 'Send Bulk Message').click()
  await page.getByLabel('Phone Numbers (U.S. only)').fill('8025550171')
  await page.getByLabel('Message', {exact: true}).fill(message)
}

test('a text message is not sent twice if its response is lost and the sender edits and resends it', async context => {
  const {phone, fault, sent} = await openTown(context)
  const theo = await phone()
  const send = button(theo, 'Send to 1 number')
  await composeTextMessage(theo, 'Snow day!')

  // The app sends a request four times before it gives up. All four responses are lost, so the outcome stays unknown.
  await fault({endpoint: 'send-text-messages-and-phone-calls', drop: true, times: 4})
  await send.click()
  await theo.getByText("we don't know whether it worked").waitFor()
  await button(theo, 'OK').click()
  await theo.getByLabel('Message', {exact: true}).fill('Snow day! Stay at home.')
  await send.click()
  await theo.getByText('What you sent before did arrive').waitFor()
  await button(theo, 'OK').click()
  equal((await sent('text')).length, 1)

  // After a single lost response, the automatic retry succeeds.
  await fault({endpoint: 'send-text-messages-and-phone-calls', drop: true, times: 1})
  await send.click()
  await button(theo, 'Done').click()
  // The school had 240 credits. Each of the two messages has cost one.
  await theo.getByText('Phone Credits: 238').waitFor()
  equal((await sent('text')).length, 2)
})

test('a changed notification and a post are stored only once, even if their responses are lost', async context => {
  const {phone, fault} = await openTown(context)
  const theo = await phone()
  await editScheduledNotification(theo, 'admin@example.org')
  await theo.getByLabel('Message title').fill('Library books, last call')
  await fault({endpoint: 'create-scheduled-notification', drop: true, times: 1})
  await theo.getByRole('button', {name: /^Send \w+day$/}).click()
  await button(theo, 'View Scheduled Notification').click()
  await theo.getByText('There are 1 notification that').waitFor()
  await theo.getByText('Library books, last call').waitFor()

  const member = await phone()
  await enter(member, 'member@example.org')
  await member.getByText('PARENTS’ CHAT').click()
  await button(member, 'New Message').click()
  await member.getByPlaceholder('Write your message here').fill('Bus is here')
  await fault({endpoint: 'post-activity-feed-post', drop: true, times: 1})
  await button(member, 'Post').click()
  await member.getByText('Posting...').waitFor({state: 'detached'})
  const posts = member.getByRole('log').getByText('Bus is here')
  await posts.first().waitFor()
  equal(await posts.count(), 1)
})

test('a scheduled notification that an admin sends at once isn’t sent twice if the response is lost', async context => {
  const {phone, fault} = await openTown(context)
  const theo = await phone()
  await editScheduledNotification(theo, 'admin@example.org')
  await theo.getByText('Send immediately').click()
  await fault({endpoint: 'send-push-notification', drop: true, times: 4})
  await button(theo, 'Send').click()
  await theo.getByText("we don't know whether it worked").waitFor()
  await button(theo, 'OK').click()
  await theo.getByText('This will be a new notification.').waitFor()
  await button(theo, 'Send').click()
  await theo.getByText('What you sent before did arrive').waitFor()
})

test('a message whose response was lost can be sent again two days later, after a new sign-in', async context => {
  const {ownPhone, fault, sent} = await openTown(context)
  // `ownPhone` opens a page that no other test reuses. It is needed here because this test changes the page's clock.
  const theo = await ownPhone()
  const send = button(theo, 'Send to 1 number')
  await composeTextMessage(theo, 'School is closed today.')
  await fault({endpoint: 'send-text-messages-and-phone-calls', drop: true, times: 4})
  await send.click()
  await theo.getByText("we don't know whether it worked").waitFor()

  const inTwoDays = Date.now() + 48 * 3_600_000
  context.mock.timers.enable({apis: ['Date'], now: inTwoDays})
  await theo.clock.setSystemTime(inTwoDays)
  await theo.reload()
  await button(theo, 'Menu').click()
  await theo.getByText('Profile & preferences').click()
  await theo.getByText('Sign out').click()
  await theo.getByRole('alertdialog').getByText('Sign out', {exact: true}).click()
  await composeTextMessage(theo, 'School is closed today.')
  await send.click()
  await theo.getByText('What you sent before did arrive').waitFor()
  await button(theo, 'OK').click()
  await send.click()
  await button(theo, 'Done').click()
  equal((await sent('text')).length, 2)
})

test('a picture is added only once, even if the response to saving is lost during the upload', async context => {
  const {server, ownPhone} = await openTown(context)
  const theo = await ownPhone()
  // Holds back the upload until the screen has been saved.
  const saved = Promise.withResolvers<void>()
  await theo.route(/\/v0\/b\//, async upload => {
    await saved.promise
    await upload.continue()
  })
  // Breaks the database connection once, instead of passing on the response to saving. The saved block is recognised by
  // its field `awaitedUpload`.
  let wasBroken = false
  await theo.routeWebSocket(/\.ws/, phoneSide => {
    const serverSide = phoneSide.connectToServer()
    let isSaving = false
    phoneSide.onMessage(message => {
      isSaving ||= !wasBroken && String(message).includes('awaitedUpload')
      serverSide.send(message)
    })
    serverSide.onMessage(message => {
      if (!isSaving) return phoneSide.send(message)
      wasBroken = true
      void phoneSide.close()
    })
  })
  await theo.reload()
  await enter(theo, 'admin@example.org')
  await theo.getByRole('button', {name: 'This Week'}).click()
  await button(theo, 'Edit the content').click()
  await theo.getByText('✍️ Edit').click()
  await button(theo, 'Add a block').click()
  await button(theo, 'Image').click()
  const [chooser] = await Promise.all([theo.waitForEvent('filechooser'), button(theo, 'Upload').click()])
  await chooser.setFiles('resources/pictures/envelope.png')

  const read = await openRecords(context, server.origin)
  const blocks = async (): Promise<{uploaded?: true}[]> => read('content/allPortals/content/thisWeek/content')
  const before = (await blocks()).length
  await button(theo, 'Done editing').click()
  await theo.getByText('💾 Save').click()
  await until(async () => wasBroken)
  saved.resolve()
  await until(async () => (await blocks()).some(({uploaded}) => uploaded))
  equal((await blocks()).length, before + 1)
})
