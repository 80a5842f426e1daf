import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('the office has a subscription paid by invoice from now on, and ends it', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone({width: 400, height: 3000})
  const answerLost = (endpoint: string) => fault({endpoint, drop: true, times: 1})
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'Billing – legacy version').click()
  await page.getByText('$120/month').last().click()

  await page.getByText('Charge automatically').click()
  await page.getByLabel('Days after invoice is sent').fill('')
  await button(page, 'Change to Send Invoice').click()
  await page.getByText('Invalid Input').waitFor()
  await button(page, 'OK').click()
  await page.getByLabel('Days after invoice is sent').fill('007')
  await answerLost('stripe-connected-account-update-subscription-collection-method')
  await button(page, 'Change to Send Invoice').click()
  await page.getByText('Payment Method Updated').waitFor()
  await button(page, 'OK').click()
  await page.getByText('Send invoice').waitFor()

  await answerLost('stripe-connected-account-cancel-subscription')
  await button(page, 'Cancel Subscription').click()
  await button(page, 'Yes, Cancel Subscription').click()
  await button(page, 'OK').click()
  await page.getByText('This subscription will not renew after').waitFor()
  await button(page, 'Go back').last().click()
  await page.getByRole('button', {name: /\$120\/month.*Invoice sent/}).waitFor()
})
