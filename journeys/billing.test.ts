import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {button, enter, openTown} from './phone.ts'

async function chooseFamilies(page: Page) {
  await button(page, 'Admin').click()
  await button(page, 'Billing – legacy version').click()
  await button(page, 'Bill Someone').click()
  await page.getByRole('checkbox', {name: 'Ivy Whitfield'}).click()
  await page.getByRole('checkbox', {name: 'Tess Novak'}).click()
  await button(page, 'Continue').click()
}

test('a family gets one subscription and one invoice, despite a refusal and lost responses', async context => {
  const {phone, fault} = await openTown(context)
  const [page, sam] = [await phone(), await phone({width: 400, height: 3000})]
  await enter(sam, 'sam@example.org', 'Otter Creek Elementary')
  await button(sam, 'Payments').click()
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'All children').click()
  await page.getByText('Tess Novak').click()
  await button(page, "Bill Tess's Account").click()

  await button(page, 'Add Item').click()
  await page.getByRole('button', {name: 'Violin Lessons'}).click()
  await button(page, 'Add Another Item').click()
  await button(page, 'Add Custom Item').click()
  await page.getByLabel('Amount').fill('1,250')
  await page.getByLabel('Description', {exact: true}).fill('Harbour Trip')
  await page.getByRole('button', {name: 'Bill Sam'}).click()
  await page.getByText('Invalid Items').waitFor()
  await page.getByLabel('Amount').fill('20')

  const refusal = {success: false, message: 'Try again in a minute.'}
  await fault({endpoint: 'stripe-connected-account-create-invoice', reply: refusal, times: 1})
  await button(page, 'Bill Sam $48.00').click()
  await button(page, 'Bill Sam $48.00').last().click()
  await page.getByText(refusal.message).waitFor()
  await page.getByText('The subscription was created').waitFor()

  await fault({endpoint: 'stripe-connected-account-create-invoice', drop: true, times: 4})
  await button(page, 'Bill Sam $20.00').click()
  await page.getByText("so we don't know whether it worked").waitFor()
  await button(page, 'Bill Sam $20.00').click()
  await page.getByText('Successfully billed').waitFor()
  await page.getByText('Harbour Trip').waitFor()
  await page.getByText('$28.00 / week', {exact: true}).nth(1).waitFor()
  const shown = (text: string) => page.getByText(text, {exact: true}).count()
  // Tess already had one of the two subscriptions.
  deepEqual([await shown('Harbour Trip'), await shown('$28.00 / week')], [1, 2])
  // Sam's list was open all the time. `exact` excludes the notification, whose text is longer.
  await sam.getByText('Harbour Trip', {exact: true}).waitFor()
})

test('two families are billed once and exactly as announced, although the browser was closed halfway', async context => {
  const {server, phone, fault} = await openTown(context)
  const office = await phone()
  await enter(office, 'priya@example.org', 'Otter Creek Elementary')
  await chooseFamilies(office)
  await button(office, 'Add Item').click()
  await office.getByRole('button', {name: 'Ten Lunch Tickets'}).click()
  await office.getByLabel('Quantity of Ten Lunch Tickets').fill('3')
  await button(office, 'Add Discount').click()
  await office.getByText('Sibling Discount').click()
  for (const text of ['$121.50', '+ $4.50', '- $3.65'])
    await office.getByText(text, {exact: true}).filter({visible: true}).first().waitFor()

  await fault({endpoint: 'stripe-connected-account-create-invoice', delay: 3000, times: 2})
  await button(office, 'Bill 2 accounts ($121.50 each)').click()
  await office.getByText('for a total of $243.00').waitFor()
  await button(office, 'Bill 2 accounts').click()
  await office.getByText('0 of 2 done').waitFor()
  const next = await office.context().newPage()
  await office.close()

  await next.goto(server.origin)
  await chooseFamilies(next)
  await button(next, 'Finish').click()
  await next.getByText('2 of 2 done').waitFor()
  await next.getByText('Ten Lunch Tickets').first().waitFor({state: 'detached'})
  // The accounts that were selected for the next bill are still selected.
  await button(next, 'Go back').last().click()
  await next.getByText('2 child accounts selected').waitFor()

  const families = [
    ['member@example.org', '$126.00'],
    ['sam@example.org', '$122.35'],
  ] as const
  for (const [email, amount] of families) {
    const page = await phone()
    await enter(page, email, 'Otter Creek Elementary')
    await button(page, 'Payments').click()
    // `exact` excludes the notification about the new bill, whose text is longer.
    await page.getByText('Ten Lunch Tickets (3)', {exact: true}).waitFor()
    equal(await page.getByText(amount, {exact: true}).count(), 1)
  }
})

test('a product whose price a colleague has changed is billed at the new price, once it is selected again', async context => {
  const {phone} = await openTown(context)
  const [page, colleague] = [await phone({width: 400, height: 2000}), await phone({width: 400, height: 2000})]
  for (const one of [page, colleague]) await enter(one, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'All children').click()
  await page.getByText('Tess Novak').click()
  await button(page, "Bill Tess's Account").click()
  await button(page, 'Add Item').click()
  await page.getByRole('button', {name: 'Ten Lunch Tickets'}).click()

  await button(colleague, 'Admin').click()
  await colleague.getByText('Products & services').click()
  await colleague.getByText('Ten Lunch Tickets').click()
  await colleague.getByLabel('Price').fill('50')
  await button(colleague, 'Save').click()
  await colleague.getByText('$50').waitFor()

  await button(page, 'Bill Sam $45.00').click()
  await page.getByText("This isn't sold at this price any more").waitFor()
  await button(page, 'Remove Ten Lunch Tickets').click()
  await button(page, 'Add Item').click()
  await page.getByRole('button', {name: /^Ten Lunch Tickets.*\$50/}).click()
  await button(page, 'Bill Sam $50.00').click()
  await page.getByText('Successfully billed').waitFor()
})

test('an interrupted billing run is finished at the new price, once the product is selected again', async context => {
  const {phone} = await openTown(context)
  const page = await phone({width: 400, height: 2400})
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await chooseFamilies(page)
  await button(page, 'Add Item').click()
  await page.getByRole('button', {name: 'Ten Lunch Tickets'}).click()
  // Only one family's request reaches the server.
  await page.route('**/stripe-connected-account-create-invoice', request =>
    request.request().postDataJSON().userID === uidOf('sam') ? request.abort() : request.continue(),
  )
  await button(page, 'Bill 2 accounts ($45.00 each)').click()
  await button(page, 'Bill 2 accounts').click()
  await page.getByText('1 of 2 done').waitFor()
  await page.unrouteAll()
  await page.reload()

  await button(page, 'Admin').click()
  await page.getByText('Products & services').click()
  await page.getByText('Ten Lunch Tickets').click()
  await page.getByLabel('Price').fill('50')
  await button(page, 'Save').click()
  await page.getByText('$50').waitFor()
  await page.reload()

  await chooseFamilies(page)
  await button(page, 'Finish').click()
  await button(page, 'Go on with 1 account').click()
  await page.getByText("This isn't sold at this price any more").waitFor()
  await button(page, 'Remove Ten Lunch Tickets').click()
  await button(page, 'Add Item').click()
  await page.getByRole('button', {name: /^Ten Lunch Tickets.*\$50/}).click()
  await page.getByRole('button', {name: 'Bill Sam $50.00'}).click()
  await page.getByText('Invoice created').waitFor()
})
