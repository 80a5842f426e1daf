import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {demoWith, openTown} from './phone.ts'

/** From the platform's welcome to that of an app. */
async function visit(page: Page, app: string) {
  await page.getByText('join an app').click()
  await page.getByText(app).click()
}

test('a stranger becomes a member, after a second thought about what they are, and stays one', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await visit(page, 'Maple Hollow School')
  await page.getByRole('button', {name: 'Create account'}).click()
  await page.getByRole('button', {name: 'Student'}).click()
  await page.getByText('Join Maple Hollow School as a student.').waitFor()
  await page.goBack()
  await page.getByRole('button', {name: 'Parent'}).click()
  await page.getByLabel('Your Full Name').fill('June Park')
  await page.getByLabel('Email Address').fill('june@example.org')
  await page.getByLabel('Password').fill('maplehollow')
  await page.getByRole('button', {name: 'Sign up'}).click()

  await page.getByText('Choir').click()
  // Nobody steps back out of the app that they have just joined.
  await page.goBack()
  await page.getByRole('button', {name: 'Begin!'}).click()
  await page.getByText('REPORT AN ABSENCE').waitFor()
  await page.reload()
  await page.getByText('REPORT AN ABSENCE').waitFor()
})

test('a code from a mail leads to a sign-up that knows the person already', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await visit(page, 'Riverbend Rowing Club')
  await page.getByRole('button', {name: 'Join'}).click()
  const code = page.getByLabel('Invitation code')
  await code.fill('OARS')
  await code.press('Enter')
  await page.getByText('No invitation found').waitFor()
  await page.getByRole('button', {name: 'OK'}).click()
  await code.fill('oars2468')
  await page.getByRole('button', {name: 'Next'}).click()
  await page.getByRole('button', {name: 'Continue'}).click()

  await page.getByText('Join Riverbend Rowing Club as a coach.').waitFor()
  await page.getByLabel('Password').fill('maplehollow')
  await page.getByRole('button', {name: 'Sign up'}).click()
  await page.getByRole('button', {name: 'Begin!'}).click()
  await page.getByText('TRAINING').waitFor()
})

test('who has an account logs in, learns that they may join, and gives the passcode of a locked type', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await visit(page, 'Maple Hollow School')
  await page.getByRole('button', {name: 'Log in'}).click()
  await page.getByLabel('Email Address').fill('help@example.org')
  await page.getByLabel('Password').fill('maplehollow')
  await page.getByRole('button', {name: 'Log in'}).last().click()
  await page.getByText('Now you can join Maple Hollow.').waitFor()
  await page.getByRole('button', {name: 'OK'}).click()

  await page.getByRole('button', {name: 'Join'}).click()
  await page.getByRole('button', {name: '🔒 Teacher'}).click()
  await page.getByLabel('Passcode').fill('chalk')
  await page.getByRole('button', {name: 'Submit'}).click()
  await page.getByLabel('Your Full Name').fill('Ellis Marsh')
  await page.getByRole('button', {name: 'Join this app'}).click()
  await page.getByRole('button', {name: 'Begin!'}).click()
  await page.getByText('TEACHERS’ ROOM').waitFor()
})

test('who signs in with the school’s account needs no other, and finds the own children', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await visit(page, 'Otter Creek Elementary')
  await page.getByRole('button', {name: 'Sign in with Wrenfield'}).click()
  await page.getByLabel('Email Address').fill('reid@example.org')
  await page.getByLabel('Password').fill('maplehollow')
  await page.getByRole('button', {name: 'Sign in'}).last().click()
  await page.getByRole('button', {name: 'OK'}).click()
  await page.getByText('as a parent').waitFor()
  await page.getByRole('button', {name: 'Join this app'}).click()
  await page.getByRole('button', {name: 'My children'}).click()
  await page.getByText('Jonah Whitfield').waitFor()
})

test('an invitation opens a private app, and still counts after a wrong password and the log-in that follows', async context => {
  const theatre = '/apps/OldMillPlayers/userInvitations/users/ivy'
  const invitation = {email: 'ivy@example.org', firstName: 'Ivy', lastName: 'Lightkeeper', type: 'member'}
  const seed = demoWith({[theatre]: invitation, '/invitationCodes/OldMillPlayers/GULL2468': 'ivy'})
  const {phone} = await openTown(context, {seed})
  const page = await phone()
  await visit(page, 'Old Mill Players')
  await page.getByLabel('Passcode').fill('gull2468')
  await page.getByRole('button', {name: 'Submit'}).click()
  await page.getByRole('button', {name: 'Join'}).click()
  await page.getByLabel('Invitation code').fill('gull2468')
  await page.getByRole('button', {name: 'Next'}).click()
  await page.getByRole('button', {name: 'Continue'}).click()
  await page.getByLabel('Password').fill('forgotten')
  await page.getByRole('button', {name: 'Sign up'}).click()
  await page.getByText('that was the wrong password for it').waitFor()
  await page.getByRole('button', {name: 'OK'}).click()

  await page.getByText('Already have an account?').click()
  await page.getByLabel('Email Address').last().fill('ivy@example.org')
  await page.getByLabel('Password').last().fill('maplehollow')
  await page.getByRole('button', {name: 'Log in'}).last().click()
  await page.getByRole('button', {name: 'OK'}).click()
  await page.getByRole('button', {name: 'Join'}).last().click()
  await page.locator('input[value="Ivy Lightkeeper"]').last().waitFor()
  await page.getByRole('button', {name: 'Join this app'}).click()
  await page.getByText('REHEARSALS').waitFor()
})
