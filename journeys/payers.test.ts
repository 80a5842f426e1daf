import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {button, demoWith, enter, openTown, tallWindow} from './phone.ts'

const school = '/apps/OtterCreekElementary'
/** Path of the user id of Jonah's payer. In the demo data, he has none. */
const jonahsPayer = `${school}/wfChildren/502/billingUserID`

const enterMenu = async (page: Page, email = 'priya@example.org') => {
  await enter(page, email, 'Otter Creek Elementary')
  await button(page, 'Admin').click()
}

async function makeSamPayer(page: Page, child: string) {
  await button(page, 'All children').click()
  await page.getByText(child, {exact: true}).click()
  await button(page, 'Change').click()
  await page.getByRole('option', {name: /Sam Novak/}).click()
  await page.getByText('sam@example.org', {exact: true}).waitFor()
}

test('a former payer of a child isn’t billed from a page that was opened before the change', async context => {
  const seed = demoWith({[jonahsPayer]: uidOf('nora')})
  const {phone} = await openTown(context, {seed})
  const priya = await phone(tallWindow)
  await enterMenu(priya)
  await button(priya, 'Billing – legacy version').click()
  await button(priya, 'Bill Someone').click()
  await priya.getByPlaceholder('Search by name', {exact: true}).fill('whitfield')
  await priya.getByRole('checkbox', {name: 'Ivy Whitfield'}).click()
  await priya.getByRole('checkbox', {name: 'Jonah Whitfield'}).click()
  await button(priya, 'Continue').click()
  await button(priya, 'Add Item').click()
  await button(priya, 'Add Custom Item').click()
  await priya.getByLabel('Amount').fill('150')
  await priya.getByLabel('Description', {exact: true}).fill('Creek Trip')

  const priyaTablet = await phone(tallWindow)
  await enterMenu(priyaTablet)
  await makeSamPayer(priyaTablet, 'Jonah Whitfield')

  await priya.getByRole('button', {name: /^Bill 2 accounts/}).click()
  await button(priya, 'Bill 2 accounts').click()
  await priya.getByText('Somebody else pays for this child now.').filter({visible: true}).first().waitFor()

  const nora = await phone(tallWindow)
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'Payments').click()
  await nora.getByText('Creek Trip').filter({visible: true}).first().waitFor()
  equal(await nora.getByText('Creek Trip').filter({visible: true}).count(), 1, 'Nora is billed for Ivy only')
})

test('after a change of payer, child page and billing table show who pays earlier subscriptions', async context => {
  const {phone} = await openTown(context)
  const priya = await phone({...tallWindow, width: 1600})
  await enterMenu(priya)
  await makeSamPayer(priya, 'Ivy Whitfield')
  await priya.getByText(/^Renews .*, billed to Nora Whitfield$/).waitFor()
  await priya
    .getByText(/, billed to Nora Whitfield$/)
    .nth(1)
    .waitFor()
  await button(priya, 'Go back').last().click()
  await button(priya, 'Go back').last().click()

  await priya.getByText('Billing – payments, invoices, subscriptions').click()
  await button(priya, "Let's get started").click()
  await priya.getByLabel('Search').fill('nora')
  await priya.getByRole('checkbox', {name: 'Select Ivy Whitfield'}).waitFor()
  await priya.getByText('Nora Whitfield pays: After-School Club').waitFor()
  await priya
    .getByRole('button', {name: /^\$46\.66 open, .*billed to Nora Whitfield/})
    .first()
    .waitFor()
})

test('removing a payer lists the subscriptions that continue, and a parent can become the new payer', async context => {
  const seed = demoWith({[jonahsPayer]: uidOf('sam')})
  const {phone} = await openTown(context, {seed})
  const priya = await phone()
  await enterMenu(priya)
  await button(priya, 'All members').click()
  await priya.getByText('Sam Novak').last().click()
  await button(priya, 'Delete Member').click()
  await button(priya, '💥 Delete').click()
  await priya.getByText(/Sam is still billed for: Violin Lessons/).waitFor()

  const nora = await phone()
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'Payments').click()
  await button(nora, 'Assign Myself to Jonah').click()
  await button(nora, 'Assign Myself').click()
  await nora.getByText("Your payment profile is used for Jonah's account").waitFor()
})

test('an admin who may only bill can neither assign payers nor edit children', async context => {
  const seed = demoWith({[`${school}/users/${uidOf('lucia')}/privileges`]: {Commerce: true}})
  const {phone} = await openTown(context, {seed})
  const lucia = await phone(tallWindow)
  await enterMenu(lucia, 'lucia@example.org')
  await lucia.getByText(/^Billing – /).click()
  await button(lucia, 'Bill Someone').click()
  await lucia.getByText('Abel Brandt').click()
  await lucia.getByText('Please ask an admin who manages members').waitFor()
  await button(lucia, 'OK').click()
  await button(lucia, 'Go back').last().click()

  await lucia.getByText('$46.66').filter({visible: true}).first().click()
  await lucia.getByText('Herons').click()
  await lucia.getByText('Enrollment Information').waitFor()
  equal(await button(lucia, 'Edit').count(), 0)
})
