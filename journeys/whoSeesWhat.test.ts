import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown, tallWindow} from './phone.ts'

async function openAdmin(page: Page, row: string) {
  await button(page, 'Admin').click()
  await page.getByText(row, {exact: true}).click()
}

test('a feed that is restricted to teachers disappears from the inbox of parents who followed it', async context => {
  const {phone} = await openTown(context)
  const [marisol, priya, dan] = [await phone(tallWindow), await phone(), await phone()]
  await enter(marisol, 'creator@example.org')
  await openAdmin(marisol, 'All screens')
  await marisol.getByText('School Board', {exact: true}).click()
  await marisol.getByText('Only specific account types have access').click()
  for (const name of ['Parent', 'Student']) await marisol.getByRole('checkbox', {name, exact: true}).click()
  await button(marisol, 'Save Changes').click()
  await marisol.getByText('The screen has been updated.').waitFor()

  await enter(priya, 'priya@example.org')
  await priya.getByText('SCHOOL BOARD').click()
  await button(priya, 'New post').click()
  await priya.getByPlaceholder('Write your message here').fill('About Dan’s daughter')
  await button(priya, 'Post').click()

  await marisol.goto(new URL(marisol.url()).origin)
  await button(marisol, 'Messages').click()
  await marisol.getByText('About Dan’s daughter').filter({visible: true}).first().waitFor()
  await enter(dan, 'dan@example.org')
  await button(dan, 'Messages').click()
  await dan.getByText('Show All').click()
  await dan.getByText('Parents’ Chat', {exact: true}).waitFor()
  equal(await dan.getByText(/About Dan|School Board/).count(), 0)
})

test('a member removed from a closed chat or the app can’t see the chat, even after joining again', async context => {
  const {phone} = await openTown(context)
  const [marisol, nora, sam] = [await phone(tallWindow), await phone(), await phone()]
  await enter(nora, 'member@example.org')
  await nora.getByText('PARENTS’ CHAT').click()
  await nora.getByText('Route 2 is ten minutes late today').waitFor()

  await enter(marisol, 'creator@example.org')
  await openAdmin(marisol, 'All screens')
  await marisol.getByText('Parents’ Chat', {exact: true}).click()
  await button(marisol, 'Manage Members').click()
  await button(marisol, 'Remove members').click()
  await marisol.getByText('member@example.org').nth(1).click()
  await nora.getByText("You're no longer in this chat. An admin can add you again.").waitFor()
  for (const offer of ['Subscribe to Updates', 'New Message']) equal(await button(nora, offer).count(), 0)
  await button(nora, 'Go back').last().click()
  await nora.getByText('PARENTS’ CHAT').waitFor({state: 'detached'})

  await marisol.goto(new URL(marisol.url()).origin)
  await openAdmin(marisol, 'All members')
  await marisol.getByText('Sam Novak').last().click()
  await button(marisol, 'Delete Member').click()
  await button(marisol, '💥 Delete').click()
  await marisol.getByText('Sam Novak').waitFor({state: 'detached'})

  await sam.getByText('join an app').click()
  await sam.getByText('Maple Hollow School').click()
  await button(sam, 'Log in').click()
  await sam.getByLabel('Email Address').fill('sam@example.org')
  await sam.getByLabel('Password').fill('maplehollow')
  await button(sam, 'Log in').last().click()
  await button(sam, 'OK').click()
  await button(sam, 'Join').click()
  await button(sam, 'Parent').click()
  await sam.getByLabel('Your Full Name').fill('Sam Novak')
  await button(sam, 'Join this app').click()
  await button(sam, 'Begin!').click()
  await sam.getByText('REPORT AN ABSENCE').waitFor()
  equal(await sam.getByText('PARENTS’ CHAT').count(), 0)
})

test('an admin who views the app as a member isn’t offered closed chats', async context => {
  const {phone} = await openTown(context)
  const admin = await phone()
  await enter(admin, 'admin@example.org')
  await openAdmin(admin, 'View app as member')
  await button(admin, 'View as Member').click()
  await button(admin, 'OK').click()
  await button(admin, 'Customize').click()
  await button(admin, 'Add to Your Home Screen').click()
  await admin.getByText('Our Website', {exact: true}).waitFor()
  equal(await admin.getByText('Parents’ Chat', {exact: true}).count(), 0)
})
