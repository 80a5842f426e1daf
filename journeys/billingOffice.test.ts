import {equal, match} from 'node:assert/strict'
import {test} from 'node:test'
import dayjs from 'dayjs'
import type {Page} from 'playwright-core'
import {button, enter, openTown, tallWindow} from './phone.ts'

test('an admin bills two families at once, and marks a refused payment as paid in cash', async context => {
  const {phone} = await openTown(context)
  const priya = await phone(tallWindow)
  const option = (name: RegExp) => priya.getByRole('checkbox', {name})
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'Billing – legacy version').click()
  // The sum of the demo's open bills. It includes $46.66 for the bill that is marked as paid at the end of this test.
  await priya.getByText('$552.14').waitFor()

  await button(priya, 'Bill Someone').click()
  // Ivy won't be billed: each tab has its own selection, and only the accounts of the open tab get the bill.
  await option(/Ivy Whitfield/).click()
  await priya.getByRole('radio', {name: 'App Members'}).click()
  await option(/Sam Novak/).click()
  await option(/Nora Whitfield/).click()
  // Members stay selected while a search hides them.
  await priya.getByLabel('Search by name or email').fill('lucia')
  await priya.getByText('2 app members selected').waitFor()
  await button(priya, 'Continue').click()

  await button(priya, 'Add Item').click()
  await button(priya, 'Add Custom Item').click()
  await priya.getByLabel('Amount').fill('20')
  await priya.getByLabel('Description', {exact: true}).fill('Harbour Trip')
  await button(priya, 'Bill 2 accounts ($20.00 each)').click()
  await button(priya, 'Bill 2 accounts').click()
  await priya.getByText('Who do you want to bill?').waitFor({state: 'detached'})
  await priya.getByRole('heading', {name: 'BILLING – LEGACY'}).waitFor()
  await priya.getByText('Harbour Trip').nth(1).waitFor()

  await priya.getByText('View All Payments').click()
  await priya.getByPlaceholder('Search payment history...').waitFor()
  await priya.getByText('Retrying').filter({visible: true}).first().click()
  await button(priya, 'Mark as Paid').click()
  const history = priya.waitForRequest(/fetch-payment-history/)
  await button(priya, 'Yes, Mark as Paid').click()
  // Reloads only the newest payments: the whole history may go back years.
  equal((await history).postDataJSON().limit, 3)
  await priya.getByText('$505.48').waitFor()
  await priya.getByText('Paid manually').filter({visible: true}).first().waitFor()
})

test('an admin who selects the next family while a bill is pending stays on that screen when the bill is created', async context => {
  const {phone, fault} = await openTown(context)
  const priya = await phone(tallWindow)
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'Billing – legacy version').click()
  await button(priya, 'Bill Someone').click()
  await priya.getByRole('checkbox', {name: 'Tess Novak'}).click()
  await button(priya, 'Continue').click()
  await button(priya, 'Add Item').click()
  await button(priya, 'Add Custom Item').click()
  await priya.getByLabel('Amount').fill('20')
  await priya.getByLabel('Description', {exact: true}).fill('Harbour Trip')
  await fault({endpoint: 'stripe-connected-account-create-invoice', delay: 2000, times: 1})
  await button(priya, 'Bill Sam $20.00').click()
  await priya.goBack()
  await priya.getByRole('checkbox', {name: 'Ivy Whitfield'}).click()
  await priya.getByText('Invoice created').waitFor()
  await priya.getByText('1 child account selected').waitFor()
  await button(priya, 'Continue').click()
  await button(priya, 'Bill Nora $0.00').waitFor()
})

/* The demo's concert costume was billed 30 days ago and paid in cash four days later. */
test('for an invoice paid in cash, admins and the family see the same date: the day of the payment', async context => {
  const {phone} = await openTown(context)
  const nameAndDate = new RegExp(
    `^Winter Concert Costume(\\n.*){0,2}${dayjs().subtract(26, 'day').format('MMM D, YYYY')}`,
  )
  const checkDate = async (page: Page) => {
    await page.getByText('View All Payments').click()
    await page.getByText('Winter Concert Costume').last().waitFor()
    const text = await page.locator('body').innerText()
    match(text.slice(text.lastIndexOf('Winter Concert Costume')), nameAndDate)
  }
  const priya = await phone(tallWindow)
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'Billing – legacy version').click()
  await checkDate(priya)

  const nora = await phone(tallWindow)
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'Payments').click()
  await checkDate(nora)
})

test('an invoice that was marked as paid on another device can’t be canceled, and its screen shows that it is paid', async context => {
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
  const [priyaPhone, priyaTablet] = await Promise.all([openBill(), openBill()])
  await button(priyaTablet, 'Mark as Paid').click()
  await button(priyaTablet, 'Yes, Mark as Paid').click()
  await button(priyaTablet, 'Mark as Paid').waitFor({state: 'detached'})

  await button(priyaPhone, 'Cancel Invoice').click()
  await button(priyaPhone, 'Yes, Cancel Invoice').click()
  await priyaPhone.getByText('This invoice is paid already.').waitFor()
  await button(priyaPhone, 'Cancel Invoice').waitFor({state: 'detached'})
  await priyaPhone.getByText('Paid On').waitFor()
})
