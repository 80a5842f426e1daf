import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, logIn, openTown, until} from './phone.ts'

test('a member changes account type, e-mail and password, and logs in again with them', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  const press = (name: string) => page.getByRole('button', {name}).last().click()
  const back = () => press('Go back')
  const openProfile = async () => {
    await press('Menu')
    await page.getByText('Profile & preferences').click()
  }

  await enter(page, 'member@example.org')
  await openProfile()
  await page.getByText('My profile').click()

  await page.getByLabel('Account Type').click()
  await page.getByText('Teacher').click()
  await page.getByLabel('Email').fill('nora@example.org')
  await page.getByLabel('Account Type Passcode').fill('CHEESE')
  await press('Save Changes')
  await page.getByText('Try a different passcode').waitFor()
  await press('OK')
  await page.getByLabel('Account Type Passcode').fill('CHALK')
  await press('Save Changes')
  await press('💥 Overwrite')
  await back()

  await page.getByText('Account settings').click()
  await page.getByLabel('Current Password').fill('maplehollow')
  await page.getByLabel('New Password', {exact: true}).fill('oakhollow')
  await page.getByLabel('Confirm New Password').fill('oakhollow')
  await press('Update Password')
  await page.getByText('Your password has been updated!').waitFor()
  await press('OK')
  await back()
  await page.getByText('TEACHERS’ ROOM').waitFor()

  await openProfile()
  await page.getByText('Sign out').click()
  await page.getByRole('alertdialog').getByText('Sign out', {exact: true}).click()
  await enter(page, 'nora@example.org', 'Maple Hollow School', 'oakhollow')
  await page.getByText('TEACHERS’ ROOM').waitFor()
})

test('a removed member doesn’t become a member again by saving an open profile', async context => {
  const {phone} = await openTown(context)
  const [lucia, marisol] = [await phone(), await phone()]
  await enter(lucia, 'lucia@example.org')
  await button(lucia, 'Menu').click()
  await lucia.getByText('Profile & preferences').click()
  await lucia.getByText('My profile').click()
  await lucia.getByLabel('First Name').fill('Luz')

  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'All members').click()
  await marisol.getByText('Lucía Ferrer').click()
  await button(marisol, 'Delete Member').click()
  await button(marisol, '💥 Delete').click()
  await marisol.getByText('Lucía Ferrer').waitFor({state: 'detached'})

  await button(lucia, 'Save Changes').click()
  await lucia.getByText("You're no longer a member of this app").waitFor()
  await button(lucia, 'OK').click()
  await button(lucia, 'Join').waitFor()
})

/** The server makes the change, but its response is lost. */
const loseResponse = (page: Page) =>
  page.route(
    /accounts:update/,
    async request => {
      if (request.request().method() === 'POST') await request.fetch()
      await request.abort()
    },
    {times: 1},
  )

async function openProfile(page: Page, part: string) {
  await button(page, 'Menu').click()
  await page.getByText('Profile & preferences').click()
  await page.getByText(part).click()
}

async function canLogIn(origin: string, email: string, password: string) {
  const reply = await fetch(`${origin}/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword?key=any`, {
    method: 'POST',
    headers: {'Content-Type': 'application/json'},
    body: JSON.stringify({email, password, returnSecureToken: true}),
  })
  return reply.ok
}

test('after a lost response, the app says to try the new e-mail address first, and it works', async context => {
  const {phone, server} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await openProfile(page, 'My profile')
  await page.getByLabel('Email').fill('nora@example.org')
  await loseResponse(page)
  await button(page, 'Save Changes').click()
  await page.getByText('try your new email first').waitFor()
  equal(await canLogIn(server.origin, 'nora@example.org', 'maplehollow'), true)
})

test('after a lost response, the app says to try the new password first, and it works', async context => {
  const {phone, server} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await openProfile(page, 'Account settings')
  await page.getByLabel('Current Password').fill('maplehollow')
  await page.getByLabel('New Password', {exact: true}).fill('oakhollow')
  await page.getByLabel('Confirm New Password').fill('oakhollow')
  await loseResponse(page)
  await button(page, 'Update Password').click()
  await page.getByText('try your new password first').waitFor()
  equal(await canLogIn(server.origin, 'member@example.org', 'oakhollow'), true)
})

test('a user who was removed from the last used app can open other apps', async context => {
  const {phone} = await openTown(context)
  const [nora, office] = [await phone(), await phone()]
  await enter(nora, 'member@example.org')
  await nora.getByText('THIS WEEK').waitFor()

  await enter(office, 'creator@example.org')
  await button(office, 'Admin').click()
  await button(office, 'All members').click()
  await office.getByText('Nora Whitfield').click()
  await button(office, 'Delete Member').click()
  await button(office, '💥 Delete').click()
  await office.getByText('Nora Whitfield').waitFor({state: 'detached'})

  await nora.reload()
  await button(nora, 'Open another app').click()
  await nora.getByText('Riverbend Rowing Club').click()
  await nora.getByText('TRAINING').waitFor()
})

test('an invitation for another e-mail address offers to sign out, and then works', async context => {
  const {phone, sent} = await openTown(context)
  const office = await phone()
  await enter(office, 'lucia@example.org', 'Old Mill Players')
  await button(office, 'Admin').click()
  await office.getByText('Invite members').click()
  await office.getByLabel('Emails').fill('ellis.work@example.org')
  await button(office, 'Send 1 invitation').click()
  const link = await until(async () => (await sent('email')).find(({to}) => to === 'ellis.work@example.org')?.link)

  // A person with an account who isn't a member of this app.
  const page = await phone()
  await logIn(page, 'ivy@example.org')
  await page.getByText('Select your community').waitFor()
  await page.goto(link)
  const showCode = async () => {
    await button(page, 'Submit').click()
    await button(page, 'Join').last().click()
    await button(page, 'Next').last().click()
  }
  await showCode()
  await page.getByText('Invitation found for a different email').waitFor()
  await button(page, 'Sign out').click()
  // The alert asks to sign out and join again with the same code.
  await showCode()
  await button(page, 'Continue').click()
  await page.getByLabel('Password').waitFor()
})
