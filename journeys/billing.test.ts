import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {openBillForTess} from './openAdmin.ts'
import {button, enter, openTown, tallWindow} from './phone.ts'

// Otter Creek adds a service fee of 3.7 % to each bill. Above $100, it gives a discount of 3 % for bank payments.

async function selectFamilies(page: Page) {
  await button(page, 'Admin').click()
  await button(page, 'Billing – legacy version').click()
  await button(page, 'Bill Someone').click()
  await page.getByRole('checkbox', {name: 'Ivy Whitfield'}).click()
  await page.getByRole('checkbox', {name: 'Tess Novak'}).click()
  await button(page, 'Continue').click()
}

test('a family gets one subscription and one invoice, despite a refusal and lost responses', async context => {
  const {phone, fault} = await openTown(context)
  const [priya, sam] = [await phone(), await phone(tallWindow)]
  await enter(sam, 'sam@example.org', 'Otter Creek Elementary')
  await button(sam, 'Payments').click()
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await openBillForTess(priya)

  await button(priya, 'Add Item').click()
  await priya.getByRole('button', {name: 'Violin Lessons'}).click()
  // Deleting the quantity leaves a 1, which the next digit replaces. Otherwise, this would be 11 lessons.
  const quantity = priya.getByLabel('Quantity of Violin Lessons')
  await quantity.selectText()
  for (const key of ['Backspace', '1']) await quantity.press(key)
  await button(priya, 'Add Another Item').click()
  await button(priya, 'Add Custom Item').click()
  // Refused, since the comma can separate thousands or decimals.
  await priya.getByLabel('Amount').fill('1,250')
  await priya.getByLabel('Description', {exact: true}).fill('Harbour Trip')
  await priya.getByRole('button', {name: 'Bill Sam'}).click()
  await priya.getByText('Invalid Items').waitFor()
  await priya.getByLabel('Amount').fill('20')

  const refusal = {success: false, message: 'Try again in a minute.'}
  await fault({endpoint: 'stripe-connected-account-create-invoice', reply: refusal, times: 1})
  await button(priya, 'Bill Sam $48.00').click()
  await button(priya, 'Bill Sam $48.00').last().click()
  await priya.getByText(refusal.message).waitFor()
  await priya.getByText('The subscription was created').waitFor()

  await fault({endpoint: 'stripe-connected-account-create-invoice', drop: true, times: 4})
  await button(priya, 'Bill Sam $20.00').click()
  await priya.getByText("so we don't know whether it worked").waitFor()
  await button(priya, 'Bill Sam $20.00').click()
  await priya.getByText('Successfully billed').waitFor()
  await priya.getByText('Harbour Trip').waitFor()
  await priya.getByText('$28.00 / week', {exact: true}).nth(1).waitFor()
  const countOf = (text: string) => priya.getByText(text, {exact: true}).count()
  // Tess already had one of the two subscriptions.
  deepEqual([await countOf('Harbour Trip'), await countOf('$28.00 / week')], [1, 2])
  // Sam's list was open all the time. `exact` excludes the notification, whose text is longer.
  await sam.getByText('Harbour Trip', {exact: true}).waitFor()
})

test('two families are billed once and as announced, although the browser was closed halfway', async context => {
  const {server, phone, fault} = await openTown(context)
  const priya = await phone()
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await selectFamilies(priya)
  await button(priya, 'Add Item').click()
  await priya.getByRole('button', {name: 'Ten Lunch Tickets'}).click()
  await priya.getByLabel('Quantity of Ten Lunch Tickets').fill('3')
  await button(priya, 'Add Discount').click()
  await priya.getByText('Sibling Discount').click()
  // The price (three times $45, less 10 %), the service fee, and the discount for bank payments.
  for (const text of ['$121.50', '+ $4.50', '- $3.65'])
    await priya.getByText(text, {exact: true}).filter({visible: true}).first().waitFor()

  await fault({endpoint: 'stripe-connected-account-create-invoice', delay: 3000, times: 2})
  await button(priya, 'Bill 2 accounts ($121.50 each)').click()
  await priya.getByText('for a total of $243.00').waitFor()
  await button(priya, 'Bill 2 accounts').click()
  await priya.getByText('0 of 2 done').waitFor()
  const priyaNewTab = await priya.context().newPage()
  await priya.close()

  await priyaNewTab.goto(server.origin)
  await selectFamilies(priyaNewTab)
  await button(priyaNewTab, 'Finish').click()
  await priyaNewTab.getByText('2 of 2 done').waitFor()
  await priyaNewTab.getByText('Ten Lunch Tickets').first().waitFor({state: 'detached'})
  // The accounts that were selected for the next bill are still selected.
  await button(priyaNewTab, 'Go back').last().click()
  await priyaNewTab.getByText('2 child accounts selected').waitFor()

  // Nora pays by card, and Sam from a bank account.
  const families = [
    ['member@example.org', '$126.00'],
    ['sam@example.org', '$122.35'],
  ] as const
  for (const [email, amount] of families) {
    const payer = await phone()
    await enter(payer, email, 'Otter Creek Elementary')
    await button(payer, 'Payments').click()
    // `exact` excludes the notification about the new bill, whose text is longer.
    await payer.getByText('Ten Lunch Tickets (3)', {exact: true}).waitFor()
    equal(await payer.getByText(amount, {exact: true}).count(), 1)
  }
})

test('a product whose price has changed is billed at the new price after it is selected again', async context => {
  const {phone} = await openTown(context)
  const [priya, priyaTablet] = [await phone(tallWindow), await phone(tallWindow)]
  for (const page of [priya, priyaTablet]) await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await openBillForTess(priya)
  await button(priya, 'Add Item').click()
  await priya.getByRole('button', {name: 'Ten Lunch Tickets'}).click()

  await button(priyaTablet, 'Admin').click()
  await priyaTablet.getByText('Products & services').click()
  await priyaTablet.getByText('Ten Lunch Tickets').click()
  await priyaTablet.getByLabel('Price').fill('50')
  await button(priyaTablet, 'Save').click()
  await priyaTablet.getByText('$50').waitFor()

  await button(priya, 'Bill Sam $45.00').click()
  await priya.getByText("This isn't sold at this price any more").waitFor()
  await button(priya, 'Remove Ten Lunch Tickets').click()
  await button(priya, 'Add Item').click()
  await priya.getByRole('button', {name: /^Ten Lunch Tickets.*\$50/}).click()
  await button(priya, 'Bill Sam $50.00').click()
  await priya.getByText('Successfully billed').waitFor()
})

test('an interrupted billing run is finished at the new price after the product is selected again', async context => {
  const {phone} = await openTown(context)
  const priya = await phone(tallWindow)
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await selectFamilies(priya)
  await button(priya, 'Add Item').click()
  await priya.getByRole('button', {name: 'Ten Lunch Tickets'}).click()
  // Only one family's request reaches the server.
  await priya.route('**/stripe-connected-account-create-invoice', route =>
    route.request().postDataJSON().userID === uidOf('sam') ? route.abort() : route.continue(),
  )
  await button(priya, 'Bill 2 accounts ($45.00 each)').click()
  await button(priya, 'Bill 2 accounts').click()
  await priya.getByText('1 of 2 done').waitFor()
  await priya.unrouteAll()
  await priya.reload()

  await button(priya, 'Admin').click()
  await priya.getByText('Products & services').click()
  await priya.getByText('Ten Lunch Tickets').click()
  await priya.getByLabel('Price').fill('50')
  await button(priya, 'Save').click()
  await priya.getByText('$50').waitFor()
  await priya.reload()

  await selectFamilies(priya)
  await button(priya, 'Finish').click()
  await button(priya, 'Go on with 1 account').click()
  await priya.getByText("This isn't sold at this price any more").waitFor()
  await button(priya, 'Remove Ten Lunch Tickets').click()
  await button(priya, 'Add Item').click()
  await priya.getByRole('button', {name: /^Ten Lunch Tickets.*\$50/}).click()
  await priya.getByRole('button', {name: 'Bill Sam $50.00'}).click()
  await priya.getByText('Invoice created').waitFor()
})
