import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {confirmPasswordReset, sendPasswordResetEmail, signInWithEmailAndPassword, updateEmail} from 'firebase/auth'
import {get, ref} from 'firebase/database'
import type {Page} from 'playwright-core'
import {password, uidOf} from '../server/seeds/people.ts'
import {connect, disconnect} from '../server/testClient.ts'
import {button, demoWith, enter, logIn, openTown, until} from './phone.ts'

const school = 'Otter Creek Elementary'

/** From the platform's welcome to the app of the school, and in with the account that the school has. */
async function signInWithSchool(page: Page, email: string) {
  await page.getByText('join an app').click()
  await page.getByText(school).click()
  await page.getByRole('button', {name: 'Sign in with Wrenfield'}).click()
  await page.getByLabel('Email Address').fill(email)
  await page.getByLabel('Password').fill(password)
  await page.getByRole('button', {name: 'Sign in'}).last().click()
}

test('a parent with an account in another app agrees once by mail, and the school opens it from then on', async context => {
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
  const told = await tablet.getByText('open the link that we have mailed to r***@example.org').innerText()
  const link = await until(async () => (await sent('email')).find(({subject}) => /signed in/.test(subject))?.link)
  await page.goto(link)
  await page.getByLabel('The number that the app has shown you').fill(/enter (\d+)/.exec(told)?.[1] ?? '')
  // On a slow line there is time for a second tap, after the first has arrived.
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
  // Nobody had shown before that the address was his, so the password may have been a stranger's.
  await page.getByText('Your former password no longer works').waitFor()

  await button(tablet, 'OK').click()
  await tablet.getByRole('button', {name: 'Sign in'}).last().click()
  await tablet.getByText('as a parent').waitFor()
})

test('a parent with a new address signs in with the school on a new phone, and finds her bills', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', school)
  await button(page, 'Menu').last().click()
  await page.getByText('Profile & preferences').last().click()
  await page.getByText('My profile').click()
  await page.getByLabel('Email', {exact: true}).fill('nora.new@example.org')
  await button(page, 'Save Changes').click()
  await page.getByText('Account details updated').waitFor()

  // The school itself still has her former one.
  const other = await phone()
  await signInWithSchool(other, 'member@example.org')
  await button(other, 'Payments').click()
  await other.getByText('Lunch Tickets').filter({visible: true}).first().waitFor()
})

test('a parent who has set a password by mail for her new address reads how to see her children again', async context => {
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

test('who is invited has what was chosen for them, also when they join by “Sign in with Wrenfield”', async context => {
  const {server, phone, sent} = await openTown(context)
  const office = await phone({width: 400, height: 1600})
  await enter(office, 'priya@example.org', school)
  await button(office, 'Admin').click()
  await button(office, 'Invite members').click()
  await office.getByPlaceholder('alex@example.com').fill('hana@example.org')
  await office.getByRole('combobox', {name: 'Account Type'}).click()
  // At the school she is a teacher.
  await office.getByRole('option', {name: 'Parent'}).click()
  await office.getByRole('checkbox', {name: 'Send notification'}).click()
  await office.getByLabel('Internal Notes').fill('Stands in for Priya')
  await office.getByText('Send 1 invitation').click()
  const code = await until(async () => /invitation=(\w+)/.exec(JSON.stringify(await sent('email')))?.[1])

  // The mail's link, and then the first button there.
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

test('a member’s newer phone number outlives signing in with the school, which has the old one', async context => {
  const place = `/apps/OtterCreekElementary/users/${uidOf('nora')}/phoneNumber`
  const {server, phone} = await openTown(context, {seed: demoWith({[place]: '555-010-0999'})})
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
  equal((await get(ref(database, place))).val(), '555-010-0999')
})

test('who is still signed in as somebody else joins with the school’s account all the same', async context => {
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
