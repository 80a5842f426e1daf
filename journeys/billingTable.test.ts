import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown} from './phone.ts'

const openTable = async (page: Page) => {
  await button(page, 'Admin').click()
  await page.getByText('Billing – payments, invoices, subscriptions').click()
}

/** Returns the amount on a card above the table in cents, once it has loaded. */
async function sumOf(page: Page, text: string) {
  const card = page.locator('[role=button]:not([aria-busy=true])').filter({hasText: text})
  const [amount = ''] = (await card.innerText()).match(/\$[\d,.]+/) ?? []
  return Math.round(100 * Number(amount.replace(/[$,]/g, '')))
}

test('after a refused payment is marked as paid, the cards, lists and rows show the same amounts', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await openTable(page)
  await button(page, "Let's get started").click()
  await page.getByLabel('Search').fill('ivy')
  await page.getByRole('checkbox', {name: 'Select Ivy Whitfield'}).waitFor()
  const due = button(page, '$46.66 open, Ivy Whitfield')
  await due.waitFor()
  const before = {open: await sumOf(page, 'all outstanding'), received: await sumOf(page, 'Payments Received')}

  await page.getByText('all outstanding payments').click()
  // Waits for the list, since the table behind it has a button with the same amount.
  await page.getByText('Total Outstanding').waitFor()
  await page.getByRole('button').filter({hasText: '$46.66'}).click()
  await page.getByText('Your card has insufficient funds.').waitFor()
  await button(page, 'Mark as Paid').click()
  await button(page, 'Yes, Mark as Paid').click()
  await page.getByText(`$${((before.open - 4666) / 100).toFixed(2)}`, {exact: true}).waitFor()
  await button(page, 'Go back').last().click()
  await due.waitFor({state: 'detached'})
  await page.getByText(`$${(before.open - 4666) / 100}`, {exact: true}).waitFor()
  equal(await sumOf(page, 'all outstanding'), before.open - 4666)
  equal(await sumOf(page, 'Payments Received'), before.received + 4666)

  await page.getByText('Payments Received').click()
  const payment = page.getByRole('button').filter({hasText: 'Violin Rental'})
  await payment.filter({hasText: 'Paid manually'}).waitFor()
})

test('filters are kept on other devices, and children are billed to their payers', async context => {
  const {phone} = await openTown(context)
  const first = await phone()
  await enter(first, 'priya@example.org', 'Otter Creek Elementary')
  await openTable(first)
  await button(first, "Let's get started").click()
  await button(first, 'Show Filters').click()
  await first.getByRole('checkbox', {name: 'Billable'}).click()
  await first.getByText('Abel Brandt').first().waitFor({state: 'detached'})

  const other = await phone()
  await enter(other, 'priya@example.org', 'Otter Creek Elementary')
  await openTable(other)
  await other.getByRole('checkbox', {name: 'Billable', checked: true}).waitFor()
  await other.getByRole('checkbox', {name: 'Select all'}).click()
  await other.getByText('13 child accounts selected').waitFor()
  await other.getByRole('checkbox', {name: 'Select Tess Novak'}).click()
  await button(other, 'Bill').click()
  await other.getByText("You're billing 12 accounts").waitFor()
})
