import {equal, match} from 'node:assert/strict'
import {test} from 'node:test'
import dayjs from 'dayjs'
import type {Page} from 'playwright-core'
import {button, enter, openTown} from './phone.ts'

test('an admin bills two families at once, and marks a refused payment as paid in cash', async context => {
  const {phone} = await openTown(context)
  const page = await phone({width: 400, height: 3000})
  const option = (name: RegExp) => page.getByRole('checkbox', {name})
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'Billing – legacy version').click()
  await page.getByText('$552.14').waitFor()

  await button(page, 'Bill Someone').click()
  await option(/Ivy Whitfield/).click()
  await page.getByRole('radio', {name: 'App Members'}).click()
  await option(/Sam Novak/).click()
  await option(/Nora Whitfield/).click()
  await page.getByLabel('Search by name or email').fill('lucia')
  await page.getByText('2 app members selected').waitFor()
  await button(page, 'Continue').click()

  await button(page, 'Add Item').click()
  await button(page, 'Add Custom Item').click()
  await page.getByLabel('Amount').fill('20')
  await page.getByLabel('Description', {exact: true}).fill('Harbour Trip')
  await button(page, 'Bill 2 accounts ($20.00 each)').click()
  await button(page, 'Bill 2 accounts').click()
  await page.getByText('Who do you want to bill?').waitFor({state: 'detached'})
  await page.getByRole('heading', {name: 'BILLING – LEGACY'}).waitFor()
  await page.getByText('Harbour Trip').nth(1).waitFor()

  await page.getByText('View All Payments').click()
  await page.getByPlaceholder('Search payment history...').waitFor()
  await page.getByText('Retrying').filter({visible: true}).first().click()
  await button(page, 'Mark as Paid').click()
  const history = page.waitForRequest(/fetch-payment-history/)
  await button(page, 'Yes, Mark as Paid').click()
  // Reloads only the first payments: the whole history may go back years.
  equal((await history).postDataJSON().limit, 3)
  await page.getByText('$505.48').waitFor()
  await page.getByText('Paid manually').filter({visible: true}).first().waitFor()
})

test('an admin who selects the next family while a bill is pending stays on that screen when the bill is created', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone({width: 400, height: 2400})
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'Billing – legacy version').click()
  await button(page, 'Bill Someone').click()
  await page.getByRole('checkbox', {name: 'Tess Novak'}).click()
  await button(page, 'Continue').click()
  await button(page, 'Add Item').click()
  await button(page, 'Add Custom Item').click()
  await page.getByLabel('Amount').fill('20')
  await page.getByLabel('Description', {exact: true}).fill('Harbour Trip')
  await fault({endpoint: 'stripe-connected-account-create-invoice', delay: 2000, times: 1})
  await button(page, 'Bill Sam $20.00').click()
  await page.goBack()
  await page.getByRole('checkbox', {name: 'Ivy Whitfield'}).click()
  await page.getByText('Invoice created').waitFor()
  await page.getByText('1 child account selected').waitFor()
  await button(page, 'Continue').click()
  await button(page, 'Bill Nora $0.00').waitFor()
})

/* The demo's concert costume was billed 30 days ago and paid in cash four days later. */
test('for an invoice paid in cash, admins and the family see the same date: the day of the payment', async context => {
  const {phone} = await openTown(context)
  const paid = new RegExp(`^Winter Concert Costume(\\n.*){0,2}${dayjs().subtract(26, 'day').format('MMM D, YYYY')}`)
  const read = async (page: Page) => {
    await page.getByText('View All Payments').click()
    await page.getByText('Winter Concert Costume').last().waitFor()
    const text = await page.locator('body').innerText()
    match(text.slice(text.lastIndexOf('Winter Concert Costume')), paid)
  }
  const office = await phone({width: 400, height: 3000})
  await enter(office, 'priya@example.org', 'Otter Creek Elementary')
  await button(office, 'Admin').click()
  await button(office, 'Billing – legacy version').click()
  await read(office)

  const nora = await phone({width: 400, height: 3000})
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'Payments').click()
  await read(nora)
})

test('an invoice that a colleague has marked as paid can’t be canceled, and its screen shows that it is paid', async context => {
  const {phone} = await openTown(context)
  const openBill = async () => {
    const page = await phone()
    await enter(page, 'priya@example.org', 'Otter Creek Elementary')
    await button(page, 'Admin').click()
    await button(page, 'Billing – legacy version').click()
    await page.getByText('View All Payments').click()
    await page.getByPlaceholder('Search payment history...').waitFor()
    await page.getByText('Retrying').filter({visible: true}).first().click()
    await button(page, 'Mark as Paid').waitFor()
    return page
  }
  const [late, first] = await Promise.all([openBill(), openBill()])
  await button(first, 'Mark as Paid').click()
  await button(first, 'Yes, Mark as Paid').click()
  await button(first, 'Mark as Paid').waitFor({state: 'detached'})

  await button(late, 'Cancel Invoice').click()
  await button(late, 'Yes, Cancel Invoice').click()
  await late.getByText('This bill is paid already.').waitFor()
  await button(late, 'Cancel Invoice').waitFor({state: 'detached'})
  await late.getByText('Paid On').waitFor()
})
