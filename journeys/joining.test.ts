import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {schoolID} from '../server/seeds/school.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

/** Opens an app's welcome screen from the platform's welcome screen. */
async function visit(page: Page, app: string) {
  await page.getByText('join an app').click()
  await page.getByText(app).click()
}

test('a visitor changes the account type during sign-up, becomes a member and stays signed in', async context => {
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
  // Back doesn't return to the sign-up form once the account exists.
  await page.goBack()
  await page.goBack()
  await page.getByRole('button', {name: 'Begin!'}).click()
  await page.getByText('REPORT AN ABSENCE').waitFor()
  await page.reload()
  await page.getByText('REPORT AN ABSENCE').waitFor()
})

test('an invitation code fills in the sign-up form', async context => {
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

test('a user of other apps logs in and joins with the passcode of a locked account type', async context => {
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

test('a parent who signs in with the school’s account needs no other, and finds their children', async context => {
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
  await page.getByRole('button', {name: 'Begin!'}).click()
  await page.getByRole('button', {name: 'My children'}).click()
  await page.getByText('Jonah Whitfield').waitFor()
})

test('an invitation to a private app stays valid after a wrong password and the following log-in', async context => {
  const theatre = '/apps/OldMillPlayers/userInvitations/users/ivy'
  const invitation = {email: 'ivy@example.org', firstName: 'Ivy', lastName: 'Lightkeeper', type: 'member'}
  const seed = demoWith({[theatre]: invitation, '/invitationCodes/OldMillPlayers/GULL2468': 'ivy'})
  const {phone} = await openTown(context, {seed})
  const page = await phone()
  await visit(page, 'Old Mill Players')
  await page.getByLabel('Passcode').fill('gull2468')
  await page.getByRole('button', {name: 'Submit'}).click()
  await page.getByRole('button', {name: 'Join'}).click()
  await page.getByRole('button', {name: 'Next'}).click()
  await page.getByRole('button', {name: 'Continue'}).click()
  await page.getByLabel('Password').fill('forgotten')
  await page.getByRole('button', {name: 'Sign up'}).click()
  await page.getByText('that was the wrong password for it').waitFor()
  await page.getByRole('button', {name: 'OK'}).click()

  // The e-mail address is already filled in.
  await page.getByText('Already have an account?').click()
  await page.getByLabel('Password').last().fill('maplehollow')
  await page.getByRole('button', {name: 'Log in'}).last().click()
  await page.getByRole('button', {name: 'OK'}).click()
  await page.getByRole('button', {name: 'Join'}).last().click()
  await page.locator('input[value="Ivy Lightkeeper"]').last().waitFor()
  await page.getByRole('button', {name: 'Join this app'}).click()
  await page.getByText('REHEARSALS').waitFor()
})

test('a user with an account joins by the link of an invitation and gets its privileges; then it can’t be revoked', async context => {
  const {phone, sent} = await openTown(context)
  const office = await phone()
  await enter(office, 'creator@example.org')
  await button(office, 'Admin').click()
  await office.getByText('Invite members').click()
  await office.getByLabel('Emails').fill('help@example.org')
  await office.getByText('All members', {exact: true}).last().click()
  await button(office, 'Send 1 invitation').click()
  const link = await until(async () => (await sent('email')).find(({to}) => to === 'help@example.org')?.link)
  await button(office, 'Done').click()
  await button(office, 'All members').click()
  await office.getByText('help@example.org').click()
  await button(office, 'Revoke Invitation').waitFor()

  const page = await phone()
  await page.getByText('Log into your account.').click()
  await page.getByLabel('Email Address').fill('help@example.org')
  await page.getByLabel('Password').fill('maplehollow')
  await button(page, 'Log in').click()
  await page.getByText('Select your community').waitFor()
  await page.goto(link)
  await button(page, 'Join').click()
  await button(page, 'Next').click()
  await button(page, 'Continue').click()
  await button(page, 'Parent').click()
  await page.getByLabel('Your Full Name').fill('Ellis Marsh')
  await button(page, 'Join this app').click()
  await button(page, 'Begin!').click()
  await button(page, 'Admin').waitFor()

  await button(office, 'Revoke Invitation').click()
  await button(office, '💥 Revoke').click()
  await office.getByText('help@example.org has joined already').waitFor()
})

const ellis = {
  email: 'ellis@example.net',
  firstName: 'Ellis',
  lastName: 'Marsh',
  type: 'faculty',
  groups: {choir: true},
}
const ellisIsInvited = demoWith({
  [`/apps/${schoolID}/userInvitations/users/ellis`]: ellis,
  [`/invitationCodes/${schoolID}/CHOIR246`]: 'ellis',
})

test('an invitation stays valid when the connection breaks during sign-up', async context => {
  const {ownPhone, server} = await openTown(context, {seed: ellisIsInvited})
  const page = await ownPhone()
  let isOnline = true
  let wasBroken = false
  // The connection breaks when the page first sends the profile, and is back after the reload.
  await page.routeWebSocket(/./, socket => {
    const backend = socket.connectToServer()
    socket.onMessage(message => {
      if (!wasBroken && String(message).includes('firstName":"Ellis"')) {
        wasBroken = true
        isOnline = false
      }
      if (isOnline) backend.send(message)
    })
  })
  await page.goto(`${server.origin}?app=${schoolID}#invitation=CHOIR246`)
  await page.reload()
  const showCode = async () => {
    await button(page, 'Join').click()
    await page.getByLabel('Invitation code').fill('CHOIR246')
    await button(page, 'Next').click()
    await button(page, 'Continue').click()
  }
  await showCode()
  await page.getByLabel('Password').fill('maplehollow')
  await button(page, 'Sign up').click()
  await until(async () => wasBroken)
  isOnline = true
  await page.reload()

  await showCode()
  await button(page, 'Join this app').click()
  await page.getByRole('checkbox', {name: 'Choir', checked: true}).waitFor()
  await button(page, 'Begin!').click()
  await page.getByText('TEACHERS’ ROOM').waitFor()
})

test('an invitation’s link on a device where somebody else is signed in offers to sign out, and then to join', async context => {
  const {phone, server} = await openTown(context, {seed: ellisIsInvited})
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByText('REPORT AN ABSENCE').waitFor()

  await page.goto(`${server.origin}?app=${schoolID}#invitation=CHOIR246`)
  // The browser doesn't reload the page if only the fragment of the URL changes.
  await page.reload()
  await page.getByText('this invitation is for ellis@example.net').waitFor()
  await button(page, 'Sign out').click()
  await button(page, 'Join').click()
  await button(page, 'Next').click()
  await page.getByText('Welcome, Ellis!').waitFor()
})
