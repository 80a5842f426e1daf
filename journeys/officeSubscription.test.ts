import {test} from 'node:test'
import dayjs from 'dayjs'
import {accountID} from '../server/seeds/payments/account.ts'
import {payingSchoolsAccount} from '../server/seeds/payments/story.ts'
import {uidOf} from '../server/seeds/people.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

test('an admin changes a subscription to payment by invoice, and cancels it', async context => {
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

test('a payer who adds a card can be charged automatically from a screen that was open before', async context => {
  const {customers = {}, subscriptions = {}} = payingSchoolsAccount?.[accountID] ?? {}
  const payer = Object.values(customers).find(({userID}) => userID === uidOf('nora'))
  const plan = Object.values(subscriptions).find(({customer}) => customer === payer?.id)
  const account = `/connectedAccounts/${accountID}`
  const seed = demoWith({
    [`${account}/subscriptions/${plan?.id}/collection_method`]: 'send_invoice',
    [`${account}/subscriptions/${plan?.id}/days_until_due`]: 7,
    [`${account}/customers/${payer?.id}/methods`]: null,
    [`${account}/customers/${payer?.id}/defaultMethod`]: null,
  })
  const {phone} = await openTown(context, {seed})
  const [office, nora] = [await phone({width: 400, height: 2000}), await phone()]
  await enter(office, 'priya@example.org', 'Otter Creek Elementary')
  await button(office, 'Admin').click()
  await button(office, 'Billing – legacy version').click()
  await office.getByRole('button', {name: /Nora Whitfield.*\$120\/month/}).click()
  await office.getByText('Send invoice').click()
  await office.getByText('Payment Method Required').waitFor()
  await button(office, 'OK').click()

  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'Payments').click()
  await nora.getByText(/^Renews/).click()
  await button(nora, 'Manage Subscription').click()
  const portal = nora.frameLocator('iframe')
  await portal.getByRole('button', {name: 'Add'}).click()
  await portal.getByText('Default', {exact: true}).waitFor()

  await office.getByText('Send invoice').click()
  await button(office, 'Change to Auto-Charge').click()
  await office.getByText('Payment Method Updated').waitFor()
})

test('the subscription of a former member is marked, and can be canceled before its first bill', async context => {
  const seed = demoWith({[`/apps/OtterCreekElementary/users/${uidOf('sam')}`]: null})
  const {phone} = await openTown(context, {seed})
  const page = await phone()
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await page.getByText('Billing – payments, invoices, subscriptions').click()
  await button(page, "Let's get started").click()
  await page.getByText('Upcoming Invoices').click()
  await page.getByRole('button', {name: /Sam Novak.*No longer a member.*Violin Lessons/}).click()
  await page.getByText('Sam Novak is no longer a member of this app').waitFor()
  await button(page, 'Cancel Subscription').click()
  await button(page, 'Yes, Cancel Subscription').click()
  await button(page, 'OK').click()
  await page.getByText('This subscription was canceled before its first bill').waitFor()
  await page.getByText('Sam Novak is no longer a member of this app').waitFor({state: 'detached'})
})

test('a subscription with an end date shows that date to admins and the payer', async context => {
  const {phone} = await openTown(context)
  const office = await phone({width: 400, height: 3000})
  await enter(office, 'priya@example.org', 'Otter Creek Elementary')
  await button(office, 'Admin').click()
  await button(office, 'Billing – legacy version').click()
  await button(office, 'Bill Someone').click()
  await office.getByRole('radio', {name: 'App Members'}).click()
  await office.getByRole('checkbox', {name: /Lucía Ferrer/}).click()
  await button(office, 'Continue').click()
  await button(office, 'Add Item').click()
  await office.getByRole('button', {name: /After-School Club/}).click()
  const choose = async (label: string, day: dayjs.Dayjs) => {
    await office.getByRole('button', {name: label}).click()
    await button(office, 'Type in a date').click()
    await office.getByLabel('Date', {exact: true}).fill(day.format('MM/DD/YYYY'))
    await office.getByText(day.format('MMM D, YYYY')).filter({visible: true}).first().waitFor()
  }
  const [first, last] = [dayjs().add(10, 'day'), dayjs().add(200, 'day')]
  await office.getByRole('radio', {name: 'Specific Date'}).click()
  await choose('Start Date', first)
  await office.getByRole('radio', {name: 'End on Date'}).click()
  await choose('End Date', last)
  await office.getByRole('button', {name: /^Bill Lucía/}).click()
  const end = last.format('MMM D, YYYY')
  const plan = office.getByRole('button', {name: /Lucía Ferrer.*After-School Club/})
  await plan.filter({hasText: `Ends on ${end}`}).click()
  await office.getByText(`This subscription will end on ${end}`).waitFor()

  const lucia = await phone({width: 400, height: 3000})
  await enter(lucia, 'lucia@example.org', 'Otter Creek Elementary')
  await button(lucia, 'Payments').click()
  await lucia.getByText(`Renews ${first.format('MMM D')}`).click()
  await lucia.getByText('Next Bill').waitFor()
  await lucia.getByText(`This subscription will end on ${end}`).waitFor()
})
