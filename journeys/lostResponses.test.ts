import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown, until} from './phone.ts'
import {openRecords} from './records.ts'

async function writeText(page: Page, message: string) {
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').click()
  await button(page, 'Texting & calling').click()
  await button(page, 'Send Bulk Message').click()
  await page.getByLabel('Phone Numbers (U.S. only)').fill('8025550171')
  await page.getByLabel('Message', {exact: true}).fill(message)
}

test('a text message whose response is lost is sent once, even if the sender changes it and tries again', async context => {
  const {phone, fault, sent} = await openTown(context)
  const page = await phone()
  const send = button(page, 'Send to 1 number')
  await writeText(page, 'Snow day!')

  // All attempts lose their response, so the outcome stays unknown.
  await fault({endpoint: 'send-text-messages-and-phone-calls', drop: true, times: 4})
  await send.click()
  await page.getByText("we don't know whether it worked").waitFor()
  await button(page, 'OK').click()
  await page.getByLabel('Message', {exact: true}).fill('Snow day! Stay at home.')
  await send.click()
  await page.getByText('What you sent before did arrive').waitFor()
  await button(page, 'OK').click()
  equal((await sent('text')).length, 1)

  // After a single lost response, the automatic retry succeeds.
  await fault({endpoint: 'send-text-messages-and-phone-calls', drop: true, times: 1})
  await send.click()
  await button(page, 'Done').click()
  await page.getByText('Phone Credits: 238').waitFor()
  equal((await sent('text')).length, 2)
})

test('a changed notification and a post are stored once when their responses are lost', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').click()
  await button(page, 'Scheduled notifications (1)').click()
  await button(page, 'Edit').click()
  await page.getByLabel('Message title').fill('Library books, last call')
  await fault({endpoint: 'create-scheduled-notification', drop: true, times: 1})
  await page.getByRole('button', {name: /^Send \w+day$/}).click()
  await button(page, 'View Scheduled Notification').click()
  await page.getByText('There are 1 notification that').waitFor()
  await page.getByText('Library books, last call').waitFor()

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

test('a message whose response was lost can be sent again two days later, after a new sign-in', async context => {
  const {ownPhone, fault, sent} = await openTown(context)
  const page = await ownPhone()
  const send = button(page, 'Send to 1 number')
  await writeText(page, 'School is closed today.')
  await fault({endpoint: 'send-text-messages-and-phone-calls', drop: true, times: 4})
  await send.click()
  await page.getByText("we don't know whether it worked").waitFor()

  const wednesday = Date.now() + 48 * 3_600_000
  context.mock.timers.enable({apis: ['Date'], now: wednesday})
  await page.clock.setSystemTime(wednesday)
  await page.reload()
  await button(page, 'Menu').click()
  await page.getByText('Profile & preferences').click()
  await page.getByText('Sign out').click()
  await page.getByRole('alertdialog').getByText('Sign out', {exact: true}).click()
  await writeText(page, 'School is closed today.')
  await send.click()
  await page.getByText('What you sent before did arrive').waitFor()
  await button(page, 'OK').click()
  await send.click()
  await button(page, 'Done').click()
  equal((await sent('text')).length, 2)
})

test('a picture that is still being uploaded appears once when the response to saving is lost', async context => {
  const {server, ownPhone} = await openTown(context)
  const page = await ownPhone()
  const saved = Promise.withResolvers<void>()
  await page.route(/\/v0\/b\//, async upload => {
    await saved.promise
    await upload.continue()
  })
  let wasBroken = false
  await page.routeWebSocket(/\.ws/, phoneSide => {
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
  await page.reload()
  await enter(page, 'admin@example.org')
  await page.getByRole('button', {name: 'This Week'}).click()
  await button(page, 'Edit the content').click()
  await page.getByText('✍️ Edit').click()
  await button(page, 'Add a block').click()
  await button(page, 'Image').click()
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, 'Upload').click()])
  await chooser.setFiles('resources/pictures/envelope.png')

  const read = await openRecords(context, server.origin)
  const blocks = async (): Promise<{uploaded?: true}[]> => read('content/allPortals/content/thisWeek/content')
  const before = (await blocks()).length
  await button(page, 'Done editing').click()
  await page.getByText('💾 Save').click()
  await until(async () => wasBroken)
  saved.resolve()
  await until(async () => (await blocks()).some(({uploaded}) => uploaded))
  equal((await blocks()).length, before + 1)
})
