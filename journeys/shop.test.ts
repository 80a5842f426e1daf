import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('a member answers the seller’s question, pays and returns to the shop', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', 'Riverbend Rowing Club')
  await page.getByText('CLUB KIT').click()

  // The products load separately. This one is at the top.
  await page.getByText('Club Jersey').waitFor()
  const checkOut = page.getByRole('button', {name: 'Checkout'}).first()
  await checkOut.click()
  await page.getByLabel('Size').click()
  await page.getByText('XL').click()
  await checkOut.click()

  const processor = page.frameLocator('iframe')
  const address = {Address: '3 River Lane', City: 'Riverbend', State: 'VT', 'ZIP code': '05001'}
  for (const [label, text] of Object.entries(address)) await processor.getByLabel(label, {exact: true}).fill(text)
  await processor.getByRole('button', {name: 'Pay'}).click()
  await processor.getByText('You have paid for Club Jersey.').waitFor()
  await button(page, 'Dismiss').click({position: {x: 20, y: 20}})
  await page.locator('iframe').waitFor({state: 'detached'})
})
