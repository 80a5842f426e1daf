import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('a member answers what the seller asks, pays and comes back', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', 'Riverbend Rowing Club')
  await page.getByText('CLUB KIT').click()

  const checkOut = page.getByRole('button', {name: 'Checkout'}).first()
  await checkOut.click()
  await page.getByLabel('Size').click()
  await page.getByText('XL').click()
  await checkOut.click()

  const processor = page.frameLocator('iframe')
  await processor.getByLabel('Shipping address').fill('3 River Lane')
  await processor.getByRole('button', {name: 'Pay'}).click()
  await processor.getByText('Club Jersey is paid.').waitFor()
  await processor.getByText('Back').click()
  await page.getByText('CLUB KIT').waitFor()
})
