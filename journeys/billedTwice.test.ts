import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('a bill of which nobody knows is there once, though lessons are added to it while the line stays broken', async context => {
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
  // The server makes the bill, and its answer is lost.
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
  await page.getByText('Harbour Trip', {exact: true}).first().waitFor()
  equal(await page.getByText('Harbour Trip', {exact: true}).count(), 1)
})
