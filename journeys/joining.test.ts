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
  const june = await phone()
  await visit(june, 'Maple Hollow School')
  await june.getByRole('button', {name: 'Create account'}).click()
  await june.getByRole('button', {name: 'Student'}).click()
  await june.getByText('Join Maple Hollow School as a student.').waitFor()
  await june.goBack()
  await june.getByRole('button', {name: 'Parent'}).click()
  await june.getByLabel('Your Full Name').fill('June Park')
  await june.getByLabel('Email Address').fill('june@example.org')
  await june.getByLabel('Password').fill('maplehollow')
  await june.getByRole('button', {name: 'Sign up'}).click()

  await june.getByText('Choir').click()
  // Now that the account exists, the back button doesn't return to the sign-up form.
  for (const _press of [1, 2]) {
    await june.goBack()
    // The app moves the browser forward again, to entry 1. A second press before that would leave the site.
    await june.waitForFunction(() => history.state?.entry === 1)
  }
  await june.getByRole('button', {name: 'Begin!'}).click()
  await june.getByText('REPORT AN ABSENCE').waitFor()
  await june.reload()
  await june.getByText('REPORT AN ABSENCE').waitFor()
})

test('an invitation code fills in the sign-up form', async context => {
  const {phone} = await openTown(context)
  const wren = await phone()
  await visit(wren, 'Riverbend Rowing Club')
  await wren.getByRole('button', {name: 'Join'}).click()
  const code = wren.getByLabel('Invitation code')
  await code.fill('OARS')
  await code.press('Enter')
  await wren.getByText('No invitation found').waitFor()
  await wren.getByRole('button', {name: 'OK'}).click()
  await code.fill('oars2468')
  await wren.getByRole('button', {name: 'Next'}).click()
  await wren.getByRole('button', {name: 'Continue'}).click()

  await wren.getByText('Join Riverbend Rowing Club as a coach.').waitFor()
  await wren.getByLabel('Password').fill('maplehollow')
  await wren.getByRole('button', {name: 'Sign up'}).click()
  await wren.getByRole('button', {name: 'Begin!'}).click()
  await wren.getByText('TRAINING').waitFor()
})

test('a user of other apps logs in and joins with the passcode of a locked account type', async context => {
  const {phone} = await openTown(context)
  const ellis = await phone()
  await visit(ellis, 'Maple Hollow School')
  await ellis.getByRole('button', {name: 'Log in'}).click()
  await ellis.getByLabel('Email Address').fill('help@example.org')
  await ellis.getByLabel('Password').fill('maplehollow')
  await ellis.getByRole('button', {name: 'Log in'}).last().click()
  await ellis.getByText('Now you can join Maple Hollow.').waitFor()
  await ellis.getByRole('button', {name: 'OK'}).click()

  await ellis.getByRole('button', {name: 'Join'}).click()
  await ellis.getByRole('button', {name: '🔒 Teacher'}).click()
  await ellis.getByLabel('Passcode').fill('chalk')
  await ellis.getByRole('button', {name: 'Submit'}).click()
  await ellis.getByLabel('Your Full Name').fill('Ellis Marsh')
  await ellis.getByRole('button', {name: 'Join this app'}).click()
  await ellis.getByRole('button', {name: 'Begin!'}).click()
  await ellis.getByText('TEACHERS’ ROOM').waitFor()
})

test('a parent who signs in with Wrenfield needs no other account, and finds their children', async context => {
  const {phone} = await openTown(context)
  const reid = await phone()
  await visit(reid, 'Otter Creek Elementary')
  await reid.getByRole('button', {name: 'Sign in with Wrenfield'}).click()
  await reid.getByLabel('Email Address').fill('reid@example.org')
  await reid.getByLabel('Password').fill('maplehollow')
  await reid.getByRole('button', {name: 'Sign in'}).last().click()
  await reid.getByRole('button', {name: 'OK'}).click()
  await reid.getByText('as a parent').waitFor()
  await reid.getByRole('button', {name: 'Join this app'}).click()
  await reid.getByRole('button', {name: 'Begin!'}).click()
  await reid.getByRole('button', {name: 'My children'}).click()
  await reid.getByText('Jonah Whitfield').waitFor()
})

test('an invitation to a private app stays valid after a wrong password and the following log-in', async context => {
  const invitationPath = '/apps/OldMillPlayers/userInvitations/users/ivy'
  const invitation = {email: 'ivy@example.org', firstName: 'Ivy', lastName: 'Lightkeeper', type: 'member'}
  const seed = demoWith({[invitationPath]: invitation, '/invitationCodes/OldMillPlayers/GULL2468': 'ivy'})
  const {phone} = await openTown(context, {seed})
  const ivy = await phone()
  await visit(ivy, 'Old Mill Players')
  await ivy.getByLabel('Passcode').fill('gull2468')
  await ivy.getByRole('button', {name: 'Submit'}).click()
  await ivy.getByRole('button', {name: 'Join'}).click()
  await ivy.getByRole('button', {name: 'Next'}).click()
  await ivy.getByRole('button', {name: 'Continue'}).click()
  await ivy.getByLabel('Password').fill('forgotten')
  await ivy.getByRole('button', {name: 'Sign up'}).click()
  await ivy.getByText('that was the wrong password for it').waitFor()
  await ivy.getByRole('button', {name: 'OK'}).click()

  // The e-mail address is already filled in.
  await ivy.getByText('Already have an account?').click()
  await ivy.getByLabel('Password').last().fill('maplehollow')
  await ivy.getByRole('button', {name: 'Log in'}).last().click()
  await ivy.getByRole('button', {name: 'OK'}).click()
  await ivy.getByRole('button', {name: 'Join'}).last().click()
  await ivy.locator('input[value="Ivy Lightkeeper"]').last().waitFor()
  await ivy.getByRole('button', {name: 'Join this app'}).click()
  await ivy.getByText('REHEARSALS').waitFor()
})

test('joining by an invitation gives its privileges, and the used invitation can’t be revoked', async context => {
  const {phone, sent} = await openTown(context)
  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await marisol.getByText('Invite members').click()
  await marisol.getByLabel('Emails').fill('help@example.org')
  await marisol.getByText('All members', {exact: true}).last().click()
  await button(marisol, 'Send 1 invitation').click()
  const link = await until(async () => (await sent('email')).find(({to}) => to === 'help@example.org')?.link)
  await button(marisol, 'Done').click()
  await button(marisol, 'All members').click()
  await marisol.getByText('help@example.org').click()
  await button(marisol, 'Revoke Invitation').waitFor()

  const ellis = await phone()
  await ellis.getByText('Log into your account.').click()
  await ellis.getByLabel('Email Address').fill('help@example.org')
  await ellis.getByLabel('Password').fill('maplehollow')
  await button(ellis, 'Log in').click()
  await ellis.getByText('Select your community').waitFor()
  await ellis.goto(link)
  await button(ellis, 'Join').click()
  await button(ellis, 'Next').click()
  await button(ellis, 'Continue').click()
  await button(ellis, 'Parent').click()
  await ellis.getByLabel('Your Full Name').fill('Ellis Marsh')
  await button(ellis, 'Join this app').click()
  await button(ellis, 'Begin!').click()
  await button(ellis, 'Admin').waitFor()

  await button(marisol, 'Revoke Invitation').click()
  await button(marisol, '💥 Revoke').click()
  await marisol.getByText('help@example.org has joined already').waitFor()
})

const invitationOfEllis = {
  email: 'ellis@example.net',
  firstName: 'Ellis',
  lastName: 'Marsh',
  type: 'faculty',
  groups: {choir: true},
}
const ellisIsInvited = demoWith({
  [`/apps/${schoolID}/userInvitations/users/ellis`]: invitationOfEllis,
  [`/invitationCodes/${schoolID}/CHOIR246`]: 'ellis',
})

test('an invitation stays valid when the connection breaks during sign-up', async context => {
  const {ownPhone, server} = await openTown(context, {seed: ellisIsInvited})
  // No other test reuses the page of `ownPhone`, so its connection may be intercepted.
  const ellis = await ownPhone()
  let isOnline = true
  let wasBroken = false
  // The connection breaks when the page first sends the profile, and is back before the page reloads.
  await ellis.routeWebSocket(/./, socket => {
    const backend = socket.connectToServer()
    socket.onMessage(message => {
      if (!wasBroken && String(message).includes('firstName":"Ellis"')) {
        wasBroken = true
        isOnline = false
      }
      if (isOnline) backend.send(message)
    })
  })
  await ellis.goto(`${server.origin}?app=${schoolID}#invitation=CHOIR246`)
  const submitCode = async () => {
    await button(ellis, 'Join').click()
    await ellis.getByLabel('Invitation code').fill('CHOIR246')
    await button(ellis, 'Next').click()
    await button(ellis, 'Continue').click()
  }
  await submitCode()
  await ellis.getByLabel('Password').fill('maplehollow')
  await button(ellis, 'Sign up').click()
  await until(async () => wasBroken)
  isOnline = true
  await ellis.reload()

  await submitCode()
  await button(ellis, 'Join this app').click()
  await ellis.getByRole('checkbox', {name: 'Choir', checked: true}).waitFor()
  await button(ellis, 'Begin!').click()
  await ellis.getByText('TEACHERS’ ROOM').waitFor()
})

test('an invitation’s link offers to sign out if somebody else is signed in, and then to join', async context => {
  const {phone, server} = await openTown(context, {seed: ellisIsInvited})
  const sharedPhone = await phone()
  await enter(sharedPhone, 'member@example.org')
  await sharedPhone.getByText('REPORT AN ABSENCE').waitFor()

  await sharedPhone.goto(`${server.origin}?app=${schoolID}#invitation=CHOIR246`)
  await sharedPhone.getByText('this invitation is for ellis@example.net').waitFor()
  await button(sharedPhone, 'Sign out').click()
  await button(sharedPhone, 'Join').click()
  await button(sharedPhone, 'Next').click()
  await sharedPhone.getByText('Welcome, Ellis!').waitFor()
})
