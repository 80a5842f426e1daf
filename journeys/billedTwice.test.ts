import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {openBillForTess} from './openAdmin.ts'
import {button, enter, openTown, tallWindow} from './phone.ts'

test('billing again after lost responses creates no second invoice, even if an item was added', async context => {
  const {phone, fault} = await openTown(context)
  const priya = await phone(tallWindow)
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await openBillForTess(priya)
  await button(priya, 'Add Item').click()
  await button(priya, 'Add Custom Item').click()
  await priya.getByLabel('Amount').fill('20')
  await priya.getByLabel('Description', {exact: true}).fill('Harbour Trip')
  // The server creates the invoice, but its responses are lost.
  await fault({endpoint: 'stripe-connected-account-create-invoice', drop: true, times: 4})
  await button(priya, 'Bill Sam $20.00').click()
  await priya.getByText("we don't know whether it worked").waitFor()

  await button(priya, 'Add Another Item').click()
  await priya.getByRole('button', {name: 'Violin Lessons'}).click()
  const [endpoint, attempts] = ['stripe-connected-account-create-subscription', 4]
  await fault({endpoint, status: 502, reply: 'Bad gateway', times: attempts})
  let responses = 0
  const lastResponse = priya.waitForResponse(reply => reply.url().endsWith(endpoint) && ++responses === attempts)
  const send = async () => {
    await button(priya, 'Bill Sam $48.00').click()
    // Confirms the dialog about an invoice that mixes one-time items and subscriptions.
    await button(priya, 'Bill Sam $48.00').last().click()
  }
  await send()
  await lastResponse
  await send()
  await priya.getByText('Successfully billed').waitFor()
  await priya.getByText('Harbour Trip', {exact: true}).filter({visible: true}).first().waitFor()
  equal(await priya.getByText('Harbour Trip', {exact: true}).count(), 1)
})

test('corrected invoices are not billed twice, and an interrupted billing run can be given up', async context => {
  const {phone, fault} = await openTown(context)
  const priya = await phone(tallWindow)
  const endpoint = 'stripe-connected-account-create-invoice'
  const addItem = async (amount: string, description: string) => {
    await priya.getByRole('button', {name: /^Add (Another )?Item$/}).click()
    await button(priya, 'Add Custom Item').click()
    await priya.getByLabel('Amount').fill(amount)
    await priya.getByLabel('Description', {exact: true}).fill(description)
  }
  /** Tries to bill and fails. `failure` is the fault: the request doesn't reach the server, or the response is lost. */
  const failToBill = async (amount: string, failure: object) => {
    await fault({endpoint, times: 4, ...failure})
    await button(priya, `Bill Sam $${amount}`).click()
    await priya.getByText("we don't know whether it worked").waitFor()
  }
  const notReceived = {status: 502, reply: 'Bad gateway'}
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')

  await openBillForTess(priya)
  await addItem('1500', 'Tuition')
  await failToBill('1500.00', notReceived)
  await priya.getByLabel('Amount').fill('150')
  await button(priya, 'Bill Sam $150.00').click()
  await priya.getByText('Successfully billed').waitFor()

  await button(priya, 'Bill Again').click()
  await addItem('800', 'Boat')
  await failToBill('800.00', {drop: true})
  await priya.getByLabel('Amount').fill('80')
  await button(priya, 'Bill Sam $80.00').click()
  await priya.getByText('Boat, $800.00 for Tess Novak').waitFor()
  await button(priya, 'OK').click()

  await button(priya, 'Bill Again').click()
  await addItem('900', 'Camp')
  await failToBill('900.00', notReceived)
  await priya.reload()
  await button(priya, 'Menu').click()
  await priya.getByText('Profile & preferences').click()
  await priya.getByText('Sign out').click()
  await priya.getByText("Your last billing run isn't finished").waitFor()
  await priya.reload()
  await openBillForTess(priya)
  await priya.getByText('Camp, $900.00 for Tess Novak').waitFor()
  await button(priya, 'Not Now').click()
  await addItem('90', 'Camp')
  await button(priya, 'Bill Sam $90.00').click()
  await button(priya, 'Give Up').click()
  await priya.getByText('Successfully billed').waitFor()

  // Both amounts include the service fee. $151.05 also includes the discount for bank payments above $100.
  const texts = ['Camp', '$93.33', 'Tuition', '$151.05', 'Boat']
  await priya.getByText('Camp', {exact: true}).waitFor()
  for (const text of texts) equal(await priya.getByText(text, {exact: true}).count(), 1, text)
})

test('an admin is told about a billing run that was interrupted a month ago, and can bill again', async context => {
  // No other test reuses the page of `ownPhone`, so its clock may be changed.
  const {ownPhone, fault} = await openTown(context)
  const priya = await ownPhone({viewport: tallWindow})
  const billCamp = async () => {
    await button(priya, 'Add Item').click()
    await button(priya, 'Add Custom Item').click()
    await priya.getByLabel('Amount').fill('900')
    await priya.getByLabel('Description', {exact: true}).fill('Camp')
    await button(priya, 'Bill Sam $900.00').click()
  }
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await openBillForTess(priya)
  await fault({endpoint: 'stripe-connected-account-create-invoice', status: 502, reply: 'Bad gateway', times: 4})
  await billCamp()
  await priya.getByText("we don't know whether it worked").waitFor()
  // Also stores a billing run in the format of an earlier version of the app. The app must ignore that run.
  await priya.evaluate(() => {
    const runs = Object.keys(localStorage).filter(key => key.startsWith('billing-'))
    for (const run of runs) localStorage.setItem(`${run}0`, '{"at":1,"bills":[]}')
  })

  const nextMonth = Date.now() + 30 * 24 * 3_600_000
  context.mock.timers.enable({apis: ['Date'], now: nextMonth})
  await priya.clock.setSystemTime(nextMonth)
  await priya.reload()
  await openBillForTess(priya)
  await priya.getByText('Camp, $900.00 for Tess Novak').waitFor()
  await button(priya, 'Not Now').click()
  await billCamp()
  await priya.getByText('Camp, $900.00 for Tess Novak').waitFor()
  await button(priya, 'Got It').click()
  await button(priya, 'Bill Sam $900.00').click()
  await priya.getByText('Successfully billed').waitFor()
  await priya.getByText('Camp', {exact: true}).waitFor()
})
