import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('a parent ends a subscription on the page of the processor, and takes over the bills of a child', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', 'Otter Creek Elementary')
  await button(page, 'Payments').click()

  await page.getByText('Renews').click()
  await button(page, 'Manage Subscription').click()
  const portal = page.frameLocator('iframe')
  await portal.getByText('Cancel After-School Club for Ivy').click()
  await portal.getByRole('button', {name: 'Cancel subscription'}).click()
  await portal.getByText('Ends').waitFor()
  await button(page, 'Close').click()
  await page.getByText('This subscription will not renew after').waitFor()
  await button(page, 'Go back').last().click()
  await page.getByText(/^Cancels [A-Z]/).waitFor()

  await fault({endpoint: 'wf-set-self-as-own-child-payment-profile', drop: true, times: 1})
  await page.getByText('Assign Myself').click()
  await button(page, 'Assign Myself').click()
  await page.getByText("Your payment profile is used for Jonah's account").waitFor()
  equal(await page.getByText('No payment profile assigned').count(), 0)
})
