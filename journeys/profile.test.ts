import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, logIn, openTown, until} from './phone.ts'

test('a member changes account type, e-mail and password, and logs in again with them', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  const press = (name: string) => nora.getByRole('button', {name}).last().click()
  const back = () => press('Go back')
  const openPreferences = async () => {
    await press('Menu')
    await nora.getByText('Profile & preferences').click()
  }

  await enter(nora, 'member@example.org')
  await openPreferences()
  await nora.getByText('My profile').click()

  await nora.getByLabel('Account Type').click()
  await nora.getByText('Teacher').click()
  await nora.getByLabel('Email').fill('nora@example.org')
  await nora.getByLabel('Account Type Passcode').fill('CHEESE')
  await press('Save Changes')
  await nora.getByText('Try a different passcode').waitFor()
  await press('OK')
  await nora.getByLabel('Account Type Passcode').fill('CHALK')
  await press('Save Changes')
  await press('💥 Overwrite')
  await back()

  await nora.getByText('Account settings').click()
  await nora.getByLabel('Current Password').fill('maplehollow')
  await nora.getByLabel('New Password', {exact: true}).fill('oakhollow')
  await nora.getByLabel('Confirm New Password').fill('oakhollow')
  await press('Update Password')
  await nora.getByText('Your password has been updated!').waitFor()
  await press('OK')
  await back()
  await nora.getByText('TEACHERS’ ROOM').waitFor()

  await openPreferences()
  await nora.getByText('Sign out').click()
  await nora.getByRole('alertdialog').getByText('Sign out', {exact: true}).click()
  await enter(nora, 'nora@example.org', 'Maple Hollow School', 'oakhollow')
  await nora.getByText('TEACHERS’ ROOM').waitFor()
})

test('members who change their account type may add its screens, even if they keep their home screen', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await button(nora, 'Menu').click()
  await nora.getByText('Profile & preferences').click()
  await nora.getByText('My profile').click()
  await nora.getByLabel('Account Type').click()
  await nora.getByText('Teacher').click()
  await nora.getByLabel('Account Type Passcode').fill('CHALK')
  await button(nora, 'Save Changes').click()
  await button(nora, '✋ Nope').click()
  await button(nora, 'Go back').last().click()
  await button(nora, 'Go back').last().click()
  await button(nora, 'Customize').click()
  await button(nora, 'Add to Your Home Screen').click()
  await nora.getByText('Teachers’ Room').waitFor()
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
    async route => {
      if (route.request().method() === 'POST') await route.fetch()
      await route.abort()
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
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await openProfile(nora, 'My profile')
  await nora.getByLabel('Email').fill('nora@example.org')
  await loseResponse(nora)
  await button(nora, 'Save Changes').click()
  await nora.getByText('try your new email first').waitFor()
  equal(await canLogIn(server.origin, 'nora@example.org', 'maplehollow'), true)
})

test('after a lost response, the app says to try the new password first, and it works', async context => {
  const {phone, server} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await openProfile(nora, 'Account settings')
  await nora.getByLabel('Current Password').fill('maplehollow')
  await nora.getByLabel('New Password', {exact: true}).fill('oakhollow')
  await nora.getByLabel('Confirm New Password').fill('oakhollow')
  await loseResponse(nora)
  await button(nora, 'Update Password').click()
  await nora.getByText('try your new password first').waitFor()
  equal(await canLogIn(server.origin, 'member@example.org', 'oakhollow'), true)
})

test('a user who was removed from the last used app can open other apps', async context => {
  const {phone} = await openTown(context)
  const [nora, marisol] = [await phone(), await phone()]
  await enter(nora, 'member@example.org')
  await nora.getByText('THIS WEEK').waitFor()

  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'All members').click()
  await marisol.getByText('Nora Whitfield').click()
  await button(marisol, 'Delete Member').click()
  await button(marisol, '💥 Delete').click()
  await marisol.getByText('Nora Whitfield').waitFor({state: 'detached'})

  await nora.reload()
  await button(nora, 'Open another app').click()
  await nora.getByText('Riverbend Rowing Club').click()
  await nora.getByText('TRAINING').waitFor()
})

test('a user whose invitation is for another e-mail address can sign out and join with it', async context => {
  const {phone, sent} = await openTown(context)
  const lucia = await phone()
  await enter(lucia, 'lucia@example.org', 'Old Mill Players')
  await button(lucia, 'Admin').click()
  await lucia.getByText('Invite members').click()
  await lucia.getByLabel('Emails').fill('ellis.work@example.org')
  await button(lucia, 'Send 1 invitation').click()
  const link = await until(async () => (await sent('email')).find(({to}) => to === 'ellis.work@example.org')?.link)

  // A person with an account who isn't a member of this app.
  const ivy = await phone()
  await logIn(ivy, 'ivy@example.org')
  await ivy.getByText('Select your community').waitFor()
  await ivy.goto(link)
  const submitCode = async () => {
    await button(ivy, 'Submit').click()
    await button(ivy, 'Join').last().click()
    await button(ivy, 'Next').last().click()
  }
  await submitCode()
  await ivy.getByText('Invitation found for a different email').waitFor()
  await button(ivy, 'Sign out').click()
  // The alert asks to sign out and join again with the same code.
  await submitCode()
  await button(ivy, 'Continue').click()
  await ivy.getByLabel('Password').waitFor()
})
