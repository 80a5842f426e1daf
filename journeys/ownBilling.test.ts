import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Json} from '../server/records.ts'
import {accountID} from '../server/seeds/payments/account.ts'
import {elementaryConnectedAccounts} from '../server/seeds/payments/story.ts'
import {uidOf} from '../server/seeds/people.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

test('a parent cancels a subscription on the processor’s page, and becomes the payer of a child', async context => {
  const {phone, fault} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'Payments').click()

  await nora.getByText('Renews').click()
  await button(nora, 'Manage Subscription').click()
  const processorPage = nora.frameLocator('iframe')
  await processorPage.getByText('Cancel After-School Club for Ivy').click()
  await processorPage.getByRole('button', {name: 'Cancel subscription'}).click()
  await processorPage.getByText('Ends').waitFor()
  await button(nora, 'Close').click()
  await nora.getByText('This subscription will not renew after').waitFor()
  await button(nora, 'Go back').last().click()
  await nora.getByText(/^Cancels [A-Z]/).waitFor()

  // The first response is lost. The app repeats the request by itself.
  await fault({endpoint: 'wf-set-self-as-own-child-payment-profile', drop: true, times: 1})
  await nora.getByText('Assign Myself').click()
  await button(nora, 'Assign Myself').click()
  await nora.getByText("Your payment profile is used for Jonah's account").waitFor()
  equal(await nora.getByText('No payment profile assigned').count(), 0)
})

/**
 * Creates open invoices for Lucía, one for each day, in the account that Otter Creek has at the payment processor. The
 * oldest is due first.
 */
function manyBills(count: number): [string, Json][] {
  const {customers = {}} = elementaryConnectedAccounts?.[accountID] ?? {}
  const payer = Object.values(customers).find(({userID}) => userID === uidOf('lucia'))
  const today = Math.floor(Date.now() / 1000)
  return Array.from({length: count}, (_, n) => {
    const [id, amount] = [`in_many${n}`, 1000 + n]
    const bill = {
      ...{id, number: id, status: 'open', paid: false, collection_method: 'send_invoice', attempt_count: 0},
      ...{customer: payer?.id ?? '', customer_name: 'Lucía Ferrer', customer_email: 'lucia@example.org'},
      lines: {data: [{description: `Bill ${n}`, amount}]},
      ...{subtotal: amount, total: amount, amount_due: amount, amount_paid: 0},
      created: today - (count - n) * 86_400,
      due_date: today - (count - n - 10) * 86_400,
    }
    return [`/connectedAccounts/${accountID}/invoices/${id}`, bill]
  })
}

test('invoices are sorted by due date, and further ones can be loaded', async context => {
  const {phone} = await openTown(context, {seed: demoWith(Object.fromEntries(manyBills(25)))})
  const lucia = await phone()
  await enter(lucia, 'lucia@example.org', 'Otter Creek Elementary')
  await button(lucia, 'Payments').click()
  await lucia.getByText('Bill 0', {exact: true}).waitFor()
  equal(await lucia.getByText('Bill 24', {exact: true}).count(), 0)
  await button(lucia, 'View All Invoices').click()
  await lucia.getByText('Bill 24', {exact: true}).waitFor()
})
