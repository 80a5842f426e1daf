import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('an invoice whose outcome is unknown is created once, even if items are added while requests still fail', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone({width: 400, height: 2400})
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'All children').click()
  await page.getByText('Tess Novak').click()
  await button(page, "Bill Tess's Account").click()
  await button(page, 'Add Item').click()
  await button(page, 'Add Custom Item').click()
  await page.getByLabel('Amount').fill('20')
  await page.getByLabel('Description', {exact: true}).fill('Harbour Trip')
  // The server creates the invoice, but its responses are lost.
  await fault({endpoint: 'stripe-connected-account-create-invoice', drop: true, times: 4})
  await button(page, 'Bill Sam $20.00').click()
  await page.getByText("we don't know whether it worked").waitFor()

  await button(page, 'Add Another Item').click()
  await page.getByRole('button', {name: 'Violin Lessons'}).click()
  const [endpoint, tries] = ['stripe-connected-account-create-subscription', 4]
  await fault({endpoint, status: 502, reply: 'Bad gateway', times: tries})
  let answers = 0
  const isLast = page.waitForResponse(reply => reply.url().endsWith(endpoint) && ++answers === tries)
  const send = async () => {
    await button(page, 'Bill Sam $48.00').click()
    await button(page, 'Bill Sam $48.00').last().click()
  }
  await send()
  await isLast
  await send()
  await page.getByText('Successfully billed').waitFor()
  await page.getByText('Harbour Trip', {exact: true}).filter({visible: true}).first().waitFor()
  equal(await page.getByText('Harbour Trip', {exact: true}).count(), 1)
})

test('an admin who corrects an invoice with an unknown outcome learns what was billed, and can give it up later', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone({width: 400, height: 2400})
  const endpoint = 'stripe-connected-account-create-invoice'
  const addItem = async (amount: string, description: string) => {
    await page.getByRole('button', {name: /^Add (Another )?Item$/}).click()
    await button(page, 'Add Custom Item').click()
    await page.getByLabel('Amount').fill(amount)
    await page.getByLabel('Description', {exact: true}).fill(description)
  }
  /** Tries to bill and fails. `loss` is the fault: the request doesn't reach the server, or the response is lost. */
  const failToBill = async (amount: string, loss: object) => {
    await fault({endpoint, times: 4, ...loss})
    await button(page, `Bill Sam $${amount}`).click()
    await page.getByText("we don't know whether it worked").waitFor()
  }
  const notReceived = {status: 502, reply: 'Bad gateway'}
  const beginBill = async () => {
    await button(page, 'Admin').click()
    await button(page, 'All children').click()
    await page.getByText('Tess Novak').click()
    await button(page, "Bill Tess's Account").click()
  }
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')

  await beginBill()
  await addItem('1500', 'Tuition')
  await failToBill('1500.00', notReceived)
  await page.getByLabel('Amount').fill('150')
  await button(page, 'Bill Sam $150.00').click()
  await page.getByText('Successfully billed').waitFor()

  await button(page, 'Bill Again').click()
  await addItem('800', 'Boat')
  await failToBill('800.00', {drop: true})
  await page.getByLabel('Amount').fill('80')
  await button(page, 'Bill Sam $80.00').click()
  await page.getByText('Boat, $800.00 for Tess Novak').waitFor()
  await button(page, 'OK').click()

  await button(page, 'Bill Again').click()
  await addItem('900', 'Camp')
  await failToBill('900.00', notReceived)
  await page.reload()
  await button(page, 'Menu').click()
  await page.getByText('Profile & preferences').click()
  await page.getByText('Sign out').click()
  await page.getByText("Your last billing run isn't finished").waitFor()
  await page.reload()
  await beginBill()
  await page.getByText('Camp, $900.00 for Tess Novak').waitFor()
  await button(page, 'Not Now').click()
  await addItem('90', 'Camp')
  await button(page, 'Bill Sam $90.00').click()
  await button(page, 'Give Up').click()
  await page.getByText('Successfully billed').waitFor()

  // The amounts include the fees.
  const texts = ['Camp', '$93.33', 'Tuition', '$151.05', 'Boat']
  await page.getByText('Camp', {exact: true}).waitFor()
  for (const text of texts) equal(await page.getByText(text, {exact: true}).count(), 1, text)
})

test('a month after an interrupted billing run, its accounts are listed until that is dismissed, and can be billed again', async context => {
  const {ownPhone, fault} = await openTown(context)
  const page = await ownPhone({viewport: {width: 400, height: 2400}})
  const beginBill = async () => {
    await button(page, 'Admin').click()
    await button(page, 'All children').click()
    await page.getByText('Tess Novak').click()
    await button(page, "Bill Tess's Account").click()
  }
  const billCamp = async () => {
    await button(page, 'Add Item').click()
    await button(page, 'Add Custom Item').click()
    await page.getByLabel('Amount').fill('900')
    await page.getByLabel('Description', {exact: true}).fill('Camp')
    await button(page, 'Bill Sam $900.00').click()
  }
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await beginBill()
  await fault({endpoint: 'stripe-connected-account-create-invoice', status: 502, reply: 'Bad gateway', times: 4})
  await billCamp()
  await page.getByText("we don't know whether it worked").waitFor()
  // Adds runs in the format of an earlier version of the app.
  await page.evaluate(() => {
    const runs = Object.keys(localStorage).filter(key => key.startsWith('billing-'))
    for (const run of runs) localStorage.setItem(`${run}0`, '{"at":1,"bills":[]}')
  })

  const nextMonth = Date.now() + 30 * 24 * 3_600_000
  context.mock.timers.enable({apis: ['Date'], now: nextMonth})
  await page.clock.setSystemTime(nextMonth)
  await page.reload()
  await beginBill()
  await page.getByText('Camp, $900.00 for Tess Novak').waitFor()
  await button(page, 'Not Now').click()
  await billCamp()
  await page.getByText('Camp, $900.00 for Tess Novak').waitFor()
  await button(page, 'Got It').click()
  await button(page, 'Bill Sam $900.00').click()
  await page.getByText('Successfully billed').waitFor()
  await page.getByText('Camp', {exact: true}).waitFor()
})
