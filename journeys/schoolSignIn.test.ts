import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {confirmPasswordReset, sendPasswordResetEmail, signInWithEmailAndPassword, updateEmail} from 'firebase/auth'
import {get, ref} from 'firebase/database'
import type {Page} from 'playwright-core'
import {password, uidOf} from '../server/seeds/people.ts'
import {connect, disconnect} from '../server/testClient.ts'
import {button, demoWith, enter, logIn, openTown, until} from './phone.ts'

const school = 'Otter Creek Elementary'

/** Opens the school's app from the platform's welcome screen and signs in with the school's account. */
async function signInWithSchool(page: Page, email: string) {
  await page.getByText('join an app').click()
  await page.getByText(school).click()
  await page.getByRole('button', {name: 'Sign in with Wrenfield'}).click()
  await page.getByLabel('Email Address').fill(email)
  await page.getByLabel('Password').fill(password)
  await page.getByRole('button', {name: 'Sign in'}).last().click()
}

test('a parent with an existing account confirms the link with the school’s account once by e-mail', async context => {
  const {phone, sent} = await openTown(context)
  const page = await phone()
  await page.getByText('join an app').click()
  await page.getByText('Maple Hollow School').click()
  await button(page, 'Create account').click()
  await button(page, 'Parent').click()
  await page.getByLabel('Your Full Name').fill('Reid Whitfield')
  await page.getByLabel('Email Address').fill('reid@example.org')
  await page.getByLabel('Password').fill('oakhollow1')
  await button(page, 'Sign up').click()
  await button(page, 'Begin!').click()
  await page.getByText('REPORT AN ABSENCE').waitFor()

  const tablet = await phone()
  await signInWithSchool(tablet, 'reid@example.org')
  await tablet.getByText('One more step').waitFor()
  const message = await tablet.getByText('open the link that we have mailed to r***@example.org').innerText()
  const link = await until(async () => (await sent('email')).find(({subject}) => /signed in/.test(subject))?.link)
  await page.goto(link)
  await page.getByLabel('The number that the app has shown you').fill(/enter (\d+)/.exec(message)?.[1] ?? '')
  // On a slow connection, people can tap again after the server has received the first request.
  const [arrived, tapped] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()]
  await page.route(link, async route => {
    const response = await route.fetch()
    arrived.resolve()
    await tapped.promise
    await route.fulfill({response}).catch(() => {})
  })
  await button(page, 'Yes, it was me').focus()
  await page.keyboard.press('Enter')
  await arrived.promise
  await page.keyboard.press('Enter')
  tapped.resolve()
  // The e-mail address had never been confirmed, so somebody else may have chosen the password.
  await page.getByText('Your former password no longer works').waitFor()

  await button(tablet, 'OK').click()
  await tablet.getByRole('button', {name: 'Sign in'}).last().click()
  await tablet.getByText('as a parent').waitFor()
})

test('a parent whose e-mail address has changed can still sign in with the school’s account', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', school)
  await button(page, 'Menu').last().click()
  await page.getByText('Profile & preferences').last().click()
  await page.getByText('My profile').click()
  await page.getByLabel('Email', {exact: true}).fill('nora.new@example.org')
  await button(page, 'Save Changes').click()
  await page.getByText('Account details updated').waitFor()

  // The school still has her old address.
  const other = await phone()
  await signInWithSchool(other, 'member@example.org')
  await button(other, 'Payments').click()
  await other.getByText('Lunch Tickets').filter({visible: true}).first().waitFor()
})

test('after a password reset for a new e-mail address, a parent is told how to see her children again', async context => {
  const {server, phone, sent} = await openTown(context)
  context.after(disconnect)
  const {auth} = connect(server.origin)
  const {user} = await signInWithEmailAndPassword(auth, 'member@example.org', password)
  await updateEmail(user, 'nora.new@example.org')
  await sendPasswordResetEmail(auth, 'nora.new@example.org')
  const [mail] = await sent('email')
  await confirmPasswordReset(auth, new URL(mail?.link ?? '').searchParams.get('code') ?? '', 'oakhollow1')

  const page = await phone()
  await enter(page, 'nora.new@example.org', school, 'oakhollow1')
  const help = page.getByText(`sign out. If “join an app” appears, tap it and choose ${school}. Then tap “Sign in with`)
  await button(page, 'My children').click()
  await help.waitFor()
  await button(page, 'OK').click()
  await button(page, 'Messages').click()
  await help.waitFor()
  await page.goBack()
  await button(page, 'Menu').click()
  await page.getByText('Profile & preferences').click()
  await button(page, 'Sign out').click()
  await button(page, 'Sign out').last().click()
  await signInWithSchool(page, 'member@example.org')
  await page.getByText('One more step').waitFor()
})

test('joining by “Sign in with Wrenfield” applies the type and privileges of an invitation', async context => {
  const {server, phone, sent} = await openTown(context)
  const office = await phone({width: 400, height: 1600})
  await enter(office, 'priya@example.org', school)
  await button(office, 'Admin').click()
  await button(office, 'Invite members').click()
  await office.getByPlaceholder('alex@example.com').fill('hana@example.org')
  await office.getByRole('combobox', {name: 'Account Type'}).click()
  // The school lists her as a teacher.
  await office.getByRole('option', {name: 'Parent'}).click()
  await office.getByRole('checkbox', {name: 'Send notification'}).click()
  await office.getByLabel('Internal Notes').fill('Stands in for Priya')
  await office.getByText('Send 1 invitation').click()
  const code = await until(async () => /invitation=(\w+)/.exec(JSON.stringify(await sent('email')))?.[1])

  // Opens the link from the e-mail and uses the first button there.
  const hana = await phone()
  await hana.goto(`${server.origin}/?app=OtterCreekElementary#invitation=${code}`)
  await hana.reload()
  await hana.getByText('Sign in with').click()
  await hana.getByLabel(/Email/).fill('hana@example.org')
  await hana.getByLabel('Password', {exact: true}).fill(password)
  await hana.getByRole('button', {name: 'Sign in'}).last().click()
  await button(hana, 'OK').click()
  await hana.getByText('as a parent').waitFor()
  await button(hana, 'Join this app').click()
  await button(hana, 'Begin!').click()
  await button(hana, 'Admin').waitFor()

  await button(office, 'Done').click()
  await button(office, 'All members').click()
  await office.getByRole('button').filter({hasText: 'Hana Sato'}).click()
  await office.getByText('Stands in for Priya').waitFor()
})

test('signing in with the school’s account doesn’t overwrite a member’s newer phone number', async context => {
  const path = `/apps/OtterCreekElementary/users/${uidOf('nora')}/phoneNumber`
  const {server, phone} = await openTown(context, {seed: demoWith({[path]: '555-010-0999'})})
  context.after(disconnect)
  const page = await phone()
  let hasStored = false
  page.on('websocket', socket =>
    socket.on('framesent', ({payload}) => {
      hasStored ||= String(payload).includes('signedInWithWF')
    }),
  )
  await page.reload()
  await signInWithSchool(page, 'member@example.org')
  await button(page, 'Messages').waitFor()
  await until(async () => hasStored)

  const {auth, database} = connect(server.origin)
  await signInWithEmailAndPassword(auth, 'member@example.org', password)
  equal((await get(ref(database, path))).val(), '555-010-0999')
})

test('signing in with the school’s account works while another account is signed in', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await logIn(page, 'help@example.org')
  await page.getByText(school).click()
  await page.getByRole('button', {name: 'Sign in with Wrenfield'}).click()
  await page.getByLabel('Email Address').fill('hana@example.org')
  await page.getByLabel('Password').fill(password)
  await page.getByRole('button', {name: 'Sign in'}).last().click()
  await page.getByText('as a teacher').waitFor()
})
