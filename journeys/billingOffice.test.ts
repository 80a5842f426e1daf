import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('the office bills two families at once, and settles a refused payment with cash', async context => {
  const {phone} = await openTown(context)
  const page = await phone({width: 400, height: 3000})
  const option = (name: RegExp) => page.getByRole('checkbox', {name})
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'Billing – legacy version').click()
  await page.getByText('$367.55').waitFor()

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

  await page.getByText('Retrying').first().click()
  await button(page, 'Mark as Paid').click()
  await button(page, 'Yes, Mark as Paid').click()
  await page.getByText('$320.89').waitFor()
  await page.getByText('Paid manually').first().waitFor()
})
