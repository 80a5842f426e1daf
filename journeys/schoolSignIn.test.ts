import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {confirmPasswordReset, sendPasswordResetEmail, signInWithEmailAndPassword, updateEmail} from 'firebase/auth'
import {get, ref} from 'firebase/database'
import type {Page} from 'playwright-core'
import {password, uidOf} from '../server/seeds/people.ts'
import {connect, disconnect} from '../server/testClient.ts'
import {button, demoWith, enter, logIn, openTown, tallWindow, until} from './phone.ts'

const school = 'Otter Creek Elementary'

/** Opens the school's app from the platform's welcome screen and signs in with an account at the school service. */
async function signInWithSchool(page: Page, email: string) {
  await page.getByText('join an app').click()
  await page.getByText(school).click()
  await page.getByRole('button', {name: 'Sign in with Wrenfield'}).click()
  await page.getByLabel('Email Address').fill(email)
  await page.getByLabel('Password').fill(password)
  await page.getByRole('button', {name: 'Sign in'}).last().click()
}

test('a parent with an existing account confirms the first school sign-in by e-mail', async context => {
  const {phone, sent} = await openTown(context)
  const reid = await phone()
  await reid.getByText('join an app').click()
  await reid.getByText('Maple Hollow School').click()
  await button(reid, 'Create account').click()
  await button(reid, 'Parent').click()
  await reid.getByLabel('Your Full Name').fill('Reid Whitfield')
  await reid.getByLabel('Email Address').fill('reid@example.org')
  await reid.getByLabel('Password').fill('oakhollow1')
  await button(reid, 'Sign up').click()
  await button(reid, 'Begin!').click()
  await reid.getByText('REPORT AN ABSENCE').waitFor()

  const reidTablet = await phone()
  await signInWithSchool(reidTablet, 'reid@example.org')
  await reidTablet.getByText('One more step').waitFor()
  const message = await reidTablet.getByText('open the link that we have mailed to r***@example.org').innerText()
  const link = await until(async () => (await sent('email')).find(({subject}) => /signed in/.test(subject))?.link)
  await reid.goto(link)
  await reid.getByLabel('The number that the app has shown you').fill(/enter (\d+)/.exec(message)?.[1] ?? '')
  // On a slow connection, people can tap again after the server has received the first request.
  const [firstRequest, secondTap] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()]
  await reid.route(link, async route => {
    const response = await route.fetch()
    firstRequest.resolve()
    await secondTap.promise
    // If the second tap sent another request, the browser would cancel this one.
    await route.fulfill({response}).catch(() => {})
  })
  await button(reid, 'Yes, it was me').focus()
  await reid.keyboard.press('Enter')
  await firstRequest.promise
  await reid.keyboard.press('Enter')
  secondTap.resolve()
  // The e-mail address had never been confirmed, so somebody else may have chosen the password.
  await reid.getByText('Your former password no longer works').waitFor()

  await button(reidTablet, 'OK').click()
  await reidTablet.getByRole('button', {name: 'Sign in'}).last().click()
  await reidTablet.getByText('as a parent').waitFor()
})

test('a parent whose e-mail address has changed can still sign in with the school’s account', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org', school)
  await button(nora, 'Menu').last().click()
  await nora.getByText('Profile & preferences').last().click()
  await nora.getByText('My profile').click()
  await nora.getByLabel('Email', {exact: true}).fill('nora.new@example.org')
  await button(nora, 'Save Changes').click()
  await nora.getByText('Account details updated').waitFor()

  // The school still has her old address.
  const noraTablet = await phone()
  await signInWithSchool(noraTablet, 'member@example.org')
  await button(noraTablet, 'Payments').click()
  await noraTablet.getByText('Lunch Tickets').filter({visible: true}).first().waitFor()
})

test('a parent who reset her password after an e-mail change is told how to see her children again', async context => {
  const {server, phone, sent} = await openTown(context)
  context.after(disconnect)
  const {auth} = connect(server.origin)
  const {user} = await signInWithEmailAndPassword(auth, 'member@example.org', password)
  await updateEmail(user, 'nora.new@example.org')
  await sendPasswordResetEmail(auth, 'nora.new@example.org')
  const [mail] = await sent('email')
  await confirmPasswordReset(auth, new URL(mail?.link ?? '').searchParams.get('code') ?? '', 'oakhollow1')

  const nora = await phone()
  await enter(nora, 'nora.new@example.org', school, 'oakhollow1')
  const help = nora.getByText(`sign out. If “join an app” appears, tap it and choose ${school}. Then tap “Sign in with`)
  await button(nora, 'My children').click()
  await help.waitFor()
  await button(nora, 'OK').click()
  await button(nora, 'Messages').click()
  await help.waitFor()
  await nora.goBack()
  await button(nora, 'Menu').click()
  await nora.getByText('Profile & preferences').click()
  await button(nora, 'Sign out').click()
  await button(nora, 'Sign out').last().click()
  await signInWithSchool(nora, 'member@example.org')
  await nora.getByText('One more step').waitFor()
})

test('joining by “Sign in with Wrenfield” applies the type and privileges of an invitation', async context => {
  const {server, phone, sent} = await openTown(context)
  const priya = await phone(tallWindow)
  await enter(priya, 'priya@example.org', school)
  await button(priya, 'Admin').click()
  await button(priya, 'Invite members').click()
  await priya.getByPlaceholder('alex@example.com').fill('hana@example.org')
  await priya.getByRole('combobox', {name: 'Account Type'}).click()
  // The school lists Hana as a teacher, but the invitation makes her a parent.
  await priya.getByRole('option', {name: 'Parent'}).click()
  await priya.getByRole('checkbox', {name: 'Send notification'}).click()
  await priya.getByLabel('Internal Notes').fill('Stands in for Priya')
  await priya.getByText('Send 1 invitation').click()
  const code = await until(async () => /invitation=(\w+)/.exec(JSON.stringify(await sent('email')))?.[1])

  // Hana opens the link in the invitation's e-mail, and taps the first button of that page.
  const hana = await phone()
  await hana.goto(`${server.origin}/?app=OtterCreekElementary#invitation=${code}`)
  await hana.getByText('Sign in with').click()
  await hana.getByLabel(/Email/).fill('hana@example.org')
  await hana.getByLabel('Password', {exact: true}).fill(password)
  await hana.getByRole('button', {name: 'Sign in'}).last().click()
  await button(hana, 'OK').click()
  await hana.getByText('as a parent').waitFor()
  await button(hana, 'Join this app').click()
  await button(hana, 'Begin!').click()
  await button(hana, 'Admin').waitFor()

  await button(priya, 'Done').click()
  await button(priya, 'All members').click()
  await priya.getByRole('button').filter({hasText: 'Hana Sato'}).click()
  await priya.getByText('Stands in for Priya').waitFor()
})

test('signing in with the school’s account doesn’t overwrite a member’s newer phone number', async context => {
  const path = `/apps/OtterCreekElementary/users/${uidOf('nora')}/phoneNumber`
  const {server, phone} = await openTown(context, {seed: demoWith({[path]: '555-010-0999'})})
  context.after(disconnect)
  const nora = await phone()
  // If the app overwrote the phone number, it would do so in the write that stores `signedInWithWF`.
  let hasStored = false
  nora.on('websocket', socket =>
    socket.on('framesent', ({payload}) => {
      hasStored ||= String(payload).includes('signedInWithWF')
    }),
  )
  await nora.reload()
  await signInWithSchool(nora, 'member@example.org')
  await button(nora, 'Messages').waitFor()
  await until(async () => hasStored)

  const {auth, database} = connect(server.origin)
  await signInWithEmailAndPassword(auth, 'member@example.org', password)
  equal((await get(ref(database, path))).val(), '555-010-0999')
})

test('signing in with the school’s account works while another account is signed in', async context => {
  const {phone} = await openTown(context)
  const hana = await phone()
  await logIn(hana, 'help@example.org')
  await hana.getByText(school).click()
  await hana.getByRole('button', {name: 'Sign in with Wrenfield'}).click()
  await hana.getByLabel('Email Address').fill('hana@example.org')
  await hana.getByLabel('Password').fill(password)
  await hana.getByRole('button', {name: 'Sign in'}).last().click()
  await hana.getByText('as a teacher').waitFor()
})
