import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown} from './phone.ts'

const openTable = async (page: Page) => {
  await button(page, 'Admin').click()
  await page.getByText('Billing – payments, invoices, subscriptions').click()
}

/** Returns the amount on a card above the table in cents, once it has loaded. */
async function amountOn(page: Page, text: string) {
  const card = page.locator('[role=button]:not([aria-busy=true])').filter({hasText: text})
  const [amount = ''] = (await card.innerText()).match(/\$[\d,.]+/) ?? []
  return Math.round(100 * Number(amount.replace(/[$,]/g, '')))
}

test('after a refused payment is marked as paid, the cards, lists and rows show the same amounts', async context => {
  const {phone} = await openTown(context)
  const priya = await phone()
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await openTable(priya)
  await button(priya, "Let's get started").click()
  await priya.getByLabel('Search').fill('ivy')
  await priya.getByRole('checkbox', {name: 'Select Ivy Whitfield'}).waitFor()
  const openAmount = button(priya, '$46.66 open, Ivy Whitfield')
  await openAmount.waitFor()
  const before = {open: await amountOn(priya, 'all outstanding'), received: await amountOn(priya, 'Payments Received')}

  await priya.getByText('all outstanding payments').click()
  // Waits for the list, since the table behind it has a button with the same amount.
  await priya.getByText('Total Outstanding').waitFor()
  await priya.getByRole('button').filter({hasText: '$46.66'}).click()
  await priya.getByText('Your card has insufficient funds.').waitFor()
  await button(priya, 'Mark as Paid').click()
  await button(priya, 'Yes, Mark as Paid').click()
  await priya.getByText(`$${((before.open - 4666) / 100).toFixed(2)}`, {exact: true}).waitFor()
  await button(priya, 'Go back').last().click()
  await openAmount.waitFor({state: 'detached'})
  await priya.getByText(`$${(before.open - 4666) / 100}`, {exact: true}).waitFor()
  equal(await amountOn(priya, 'all outstanding'), before.open - 4666)
  equal(await amountOn(priya, 'Payments Received'), before.received + 4666)

  await priya.getByText('Payments Received').click()
  const payment = priya.getByRole('button').filter({hasText: 'Violin Rental'})
  await payment.filter({hasText: 'Paid manually'}).waitFor()
})

test('filters are kept on other devices, and only the selected children are billed', async context => {
  const {phone} = await openTown(context)
  const priyaPhone = await phone()
  await enter(priyaPhone, 'priya@example.org', 'Otter Creek Elementary')
  await openTable(priyaPhone)
  await button(priyaPhone, "Let's get started").click()
  await button(priyaPhone, 'Show Filters').click()
  await priyaPhone.getByRole('checkbox', {name: 'Billable'}).click()
  await priyaPhone.getByText('Abel Brandt').first().waitFor({state: 'detached'})

  const priyaTablet = await phone()
  await enter(priyaTablet, 'priya@example.org', 'Otter Creek Elementary')
  await openTable(priyaTablet)
  await priyaTablet.getByRole('checkbox', {name: 'Billable', checked: true}).waitFor()
  await priyaTablet.getByRole('checkbox', {name: 'Select all'}).click()
  await priyaTablet.getByText('13 child accounts selected').waitFor()
  await priyaTablet.getByRole('checkbox', {name: 'Select Tess Novak'}).click()
  await button(priyaTablet, 'Bill').click()
  await priyaTablet.getByText("You're billing 12 accounts").waitFor()
})
