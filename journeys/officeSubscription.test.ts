import {test} from 'node:test'
import dayjs from 'dayjs'
import {accountID} from '../server/seeds/payments/account.ts'
import {elementaryConnectedAccounts} from '../server/seeds/payments/story.ts'
import {uidOf} from '../server/seeds/people.ts'
import {button, demoWith, enter, openTown, tallWindow} from './phone.ts'

test('an admin changes a subscription to payment by invoice, and cancels it', async context => {
  const {phone, fault} = await openTown(context)
  const priya = await phone(tallWindow)
  const loseResponse = (endpoint: string) => fault({endpoint, drop: true, times: 1})
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'Billing – legacy version').click()
  await priya.getByText('$120/month').last().click()

  await priya.getByText('Charge automatically').click()
  await priya.getByLabel('Days after invoice is sent').fill('')
  await button(priya, 'Change to Send Invoice').click()
  await priya.getByText('Invalid Input').waitFor()
  await button(priya, 'OK').click()
  await priya.getByLabel('Days after invoice is sent').fill('007')
  await loseResponse('stripe-connected-account-update-subscription-collection-method')
  await button(priya, 'Change to Send Invoice').click()
  await priya.getByText('Payment Method Updated').waitFor()
  await button(priya, 'OK').click()
  await priya.getByText('Send invoice').waitFor()

  await loseResponse('stripe-connected-account-cancel-subscription')
  await button(priya, 'Cancel Subscription').click()
  await button(priya, 'Yes, Cancel Subscription').click()
  await button(priya, 'OK').click()
  await priya.getByText('This subscription will not renew after').waitFor()
  await button(priya, 'Go back').last().click()
  await priya.getByRole('button', {name: /\$120\/month.*Invoice sent/}).waitFor()
})

test('an admin can turn on automatic charging on a screen opened before the payer added a card', async context => {
  // The demo's records at the payment processor.
  const {customers = {}, subscriptions = {}} = elementaryConnectedAccounts?.[accountID] ?? {}
  const payer = Object.values(customers).find(({userID}) => userID === uidOf('nora'))
  const subscription = Object.values(subscriptions).find(({customer}) => customer === payer?.id)
  const account = `/connectedAccounts/${accountID}`
  const seed = demoWith({
    [`${account}/subscriptions/${subscription?.id}/collection_method`]: 'send_invoice',
    [`${account}/subscriptions/${subscription?.id}/days_until_due`]: 7,
    [`${account}/customers/${payer?.id}/methods`]: null,
    [`${account}/customers/${payer?.id}/defaultMethod`]: null,
  })
  const {phone} = await openTown(context, {seed})
  const [priya, nora] = [await phone(tallWindow), await phone()]
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'Billing – legacy version').click()
  await priya.getByRole('button', {name: /Nora Whitfield.*\$120\/month/}).click()
  await priya.getByText('Send invoice').click()
  await priya.getByText('Payment Method Required').waitFor()
  await button(priya, 'OK').click()

  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'Payments').click()
  await nora.getByText(/^Renews/).click()
  await button(nora, 'Manage Subscription').click()
  const processorPage = nora.frameLocator('iframe')
  await processorPage.getByRole('button', {name: 'Add'}).click()
  await processorPage.getByText('Default', {exact: true}).waitFor()

  await priya.getByText('Send invoice').click()
  await button(priya, 'Change to Auto-Charge').click()
  await priya.getByText('Payment Method Updated').waitFor()
})

test('the subscription of a former member is marked, and can be canceled before its first invoice', async context => {
  const seed = demoWith({[`/apps/OtterCreekElementary/users/${uidOf('sam')}`]: null})
  const {phone} = await openTown(context, {seed})
  const priya = await phone()
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await priya.getByText('Billing – payments, invoices, subscriptions').click()
  await button(priya, "Let's get started").click()
  await priya.getByText('Upcoming Invoices').click()
  await priya.getByRole('button', {name: /Sam Novak.*No longer a member.*Violin Lessons/}).click()
  await priya.getByText('Sam Novak is no longer a member of this app').waitFor()
  await button(priya, 'Cancel Subscription').click()
  await button(priya, 'Yes, Cancel Subscription').click()
  await button(priya, 'OK').click()
  await priya.getByText('This subscription was canceled before its first invoice').waitFor()
  await priya.getByText('Sam Novak is no longer a member of this app').waitFor({state: 'detached'})
})

test('a subscription with an end date shows that date to admins and the payer', async context => {
  const {phone} = await openTown(context)
  const priya = await phone(tallWindow)
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'Billing – legacy version').click()
  await button(priya, 'Bill Someone').click()
  await priya.getByRole('radio', {name: 'App Members'}).click()
  await priya.getByRole('checkbox', {name: /Lucía Ferrer/}).click()
  await button(priya, 'Continue').click()
  await button(priya, 'Add Item').click()
  await priya.getByRole('button', {name: /After-School Club/}).click()
  const selectDate = async (label: string, day: dayjs.Dayjs) => {
    await priya.getByRole('button', {name: label}).click()
    await button(priya, 'Type in a date').click()
    await priya.getByLabel('Date', {exact: true}).fill(day.format('MM/DD/YYYY'))
    await priya.getByText(day.format('MMM D, YYYY')).filter({visible: true}).first().waitFor()
  }
  const [first, last] = [dayjs().add(10, 'day'), dayjs().add(200, 'day')]
  await priya.getByRole('radio', {name: 'Specific Date'}).click()
  await selectDate('Start Date', first)
  await priya.getByRole('radio', {name: 'End on Date'}).click()
  await selectDate('End Date', last)
  await priya.getByRole('button', {name: /^Bill Lucía/}).click()
  const end = last.format('MMM D, YYYY')
  const subscription = priya.getByRole('button', {name: /Lucía Ferrer.*After-School Club/})
  await subscription.filter({hasText: `Ends on ${end}`}).click()
  await priya.getByText(`This subscription will end on ${end}`).waitFor()

  const lucia = await phone(tallWindow)
  await enter(lucia, 'lucia@example.org', 'Otter Creek Elementary')
  await button(lucia, 'Payments').click()
  await lucia.getByText(`Renews ${first.format('MMM D')}`).click()
  await lucia.getByText('Next Bill').waitFor()
  await lucia.getByText(`This subscription will end on ${end}`).waitFor()
})
