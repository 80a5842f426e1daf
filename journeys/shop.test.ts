import {test} from 'node:test'
import {dismissSheet, enter, openTown} from './phone.ts'

test('a member answers the seller’s question, pays and returns to the shop', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org', 'Riverbend Rowing Club')
  await nora.getByText('CLUB KIT').click()

  // Each product loads separately. The jersey is the topmost one, so the first "Checkout" button belongs to it once it
  // has loaded.
  await nora.getByText('Club Jersey').waitFor()
  const checkOut = nora.getByRole('button', {name: 'Checkout'}).first()
  await checkOut.click()
  await nora.getByLabel('Size').click()
  await nora.getByText('XL').click()
  await checkOut.click()

  const processor = nora.frameLocator('iframe')
  const address = {Address: '3 River Lane', City: 'Riverbend', State: 'VT', 'ZIP code': '05001'}
  for (const [label, text] of Object.entries(address)) await processor.getByLabel(label, {exact: true}).fill(text)
  await processor.getByRole('button', {name: 'Pay'}).click()
  await processor.getByText('You have paid for Club Jersey.').waitFor()
  await dismissSheet(nora)
  await nora.locator('iframe').waitFor({state: 'detached'})
})
