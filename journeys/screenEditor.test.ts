import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown, tallWindow, until} from './phone.ts'
import {openRecords} from './records.ts'

const openScreens = async (page: Page, email = 'admin@example.org') => {
  await enter(page, email)
  await button(page, 'Admin').click()
  await page.getByText('All screens').click()
}

test('an admin can add a new feed to all home screens, and posting to a deleted feed shows an error', async context => {
  const {phone, fault} = await openTown(context)
  const [admin, member] = [await phone(), await phone()]
  await openScreens(admin)
  await admin.getByText('Make New Screen').click()
  await button(admin, 'Activity Feed').click()
  await admin.getByLabel('Title').fill('Lost Mittens')

  await fault({write: 'allPortals', times: 1})
  await button(admin, 'Create').click()
  await admin.getByText("We couldn't save your screen.").waitFor()
  await button(admin, 'OK').click()
  await button(admin, 'Create').click()
  await admin.getByText('The new screen has been created').waitFor()
  await button(admin, 'Add for Everyone').click()
  await button(admin, 'Add as the first portal').click()
  await admin.getByText("This portal has been added to everyone's home screen.").waitFor()
  for (const _ of ['result', 'list', 'menu']) await admin.goBack()
  await admin.getByText('LOST MITTENS').waitFor()

  await enter(member, 'member@example.org')
  await member.getByText('LOST MITTENS').click()
  await member.getByText('Be the first to post!').waitFor()

  await button(admin, 'Admin').click()
  await admin.getByText('All screens').click()
  await admin.getByRole('button', {name: 'Lost Mittens'}).click()
  await button(admin, 'Delete Screen').click()
  await button(admin, '💥 Delete').click()
  await admin.getByRole('button', {name: 'Lost Mittens'}).waitFor({state: 'detached'})
  await button(member, 'New post').click()
  await member.getByPlaceholder('Write your message here').fill('A red one, left hand')
  await button(member, 'Post').click()
  await member.getByText("This screen doesn't exist any more.").waitFor()
})

test('leaving the editor asks about unsaved edits, but not after deleting the screen', async context => {
  const {phone} = await openTown(context)
  const [admin, member] = [await phone(), await phone()]
  await enter(member, 'member@example.org')
  await member.getByText('BUSES').waitFor()
  await openScreens(admin)
  await admin.getByText('Buses').click()
  await admin.getByLabel('Title').fill('Bus Times')
  await admin.goBack()
  await admin.getByText('Did you mean to save those edits you just made?').waitFor()
  await button(admin, '💾 Save').click()
  await admin.getByText('The screen has been updated.').waitFor()
  await button(admin, 'OK').click()

  await admin.getByText('Bus Times').click()
  await button(admin, 'Delete Screen').click()
  await button(admin, '💥 Delete').click()
  await admin.getByText('Bus Times').waitFor({state: 'detached'})
  // A home screen that was open before still has a tile for the deleted screen.
  await member.getByText('BUSES').click()
  await member.getByText("This screen doesn't exist any more.").waitFor()
})

test('duplicating a screen opens an unsaved copy, and going back asks whether to save it', async context => {
  const {phone} = await openTown(context)
  const theo = await phone()
  await openScreens(theo)
  await theo.getByText('Buses').click()
  await button(theo, 'Duplicate Screen').click()
  const title = theo.getByLabel('Title')
  await until(async () => (await title.inputValue()) === 'Copy of Buses')
  await title.fill('Late Buses')
  await theo.goBack()
  await theo.getByText('Did you mean to save that new screen you just made?').waitFor()
  await button(theo, '💾 Save').click()
  await button(theo, 'OK').click()
  await button(theo, 'Late Buses').click()
  await button(theo, 'Duplicate Screen').click()
  await button(theo, 'Create').click()
  await theo.getByText('The new screen has been created').waitFor()
})

test('for a new screen that only teachers can see, no notification to everybody is offered', async context => {
  const {phone} = await openTown(context)
  const marisol = await phone(tallWindow)
  await openScreens(marisol, 'creator@example.org')
  await marisol.getByText('Make New Screen').click()
  await button(marisol, 'Start from Scratch').click()
  await marisol.getByLabel('Title').fill('Salary Talks')
  await marisol.getByText('Add Content').click()
  await button(marisol, 'Done editing').click()
  await marisol.getByText('Only specific account types have access').click()
  for (const name of ['Parent', 'Student']) await marisol.getByRole('checkbox', {name, exact: true}).click()
  await button(marisol, 'Create').click()
  await marisol.getByText('The new screen has been created').waitFor()
  await button(marisol, 'Add for Everyone').waitFor()
  equal(await button(marisol, 'Preview Notification').count(), 0)
})

test('a title that is typed while the content loads is kept, and the form is locked while saving', async context => {
  // No other test reuses the page of `ownPhone`, so its connection may be intercepted.
  const {ownPhone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const theo = await ownPhone()
  let delay = 0
  await theo.routeWebSocket(/\.ws/, client => {
    const backend = client.connectToServer()
    backend.onMessage(message => void setTimeout(() => client.send(message), delay))
  })
  await theo.reload()
  await openScreens(theo)
  await theo.getByText('This Week', {exact: true}).click()
  const title = theo.getByLabel('Title')
  await title.fill('This')
  delay = 700
  await button(theo, 'Edit Content').click()
  await title.fill('This Month')
  await button(theo, 'Done editing').click()
  await button(theo, 'Save Changes').click()
  await theo.locator('[inert]').getByLabel('Title').waitFor()
  await theo.getByText('The screen has been updated.').waitFor()
  equal(await read('content/allPortals/content/thisWeek/title'), 'This Month')
})
