import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page, Route} from 'playwright-core'
import type {StoredAccount} from '../server/processor/store.ts'
import demo from '../server/seeds/demo.ts'
import {button, demoWith, enter, openTown, tallWindow, until} from './phone.ts'

/** Drags the handle to the right by each of the distances, one after the other, and releases it each time. */
async function slide(page: Page, ...distances: number[]) {
  const handle = button(page, 'Slide to confirm payment')
  // Waits until the sheet has stopped moving.
  await handle.hover()
  const start = await handle.boundingBox()
  if (!start) throw new Error('There is nothing to slide.')
  for (const distance of distances) {
    await until(async () => (await handle.boundingBox())?.x === start.x)
    await page.mouse.move(start.x + start.width / 2, start.y + start.height / 2)
    await page.mouse.down()
    await page.mouse.move(start.x + start.width / 2 + distance, start.y + start.height / 2, {steps: 4})
    await page.mouse.up()
  }
}

const openBill = async (page: Page) => {
  await enter(page, 'lucia@example.org', 'Otter Creek Elementary')
  await button(page, 'Messages').click()
  await page.getByText('Aquarium Trip').click()
  await page.getByText('Invoice Due').click()
}

/** Adds a payment method on the payment processor's page, which the button `opener` opens. */
async function addMethod(page: Page, opener: string, name: string) {
  const tab = page.waitForEvent('popup')
  await button(page, opener).click()
  const processorPage = await tab
  await processorPage.bringToFront()
  await processorPage.getByText(name).filter({visible: true}).first().click()
  await button(processorPage, 'Add').click()
  await processorPage.getByText('Default', {exact: true}).waitFor()
  // Two open tabs compete for animation frames, which the slide gesture needs.
  await processorPage.close()
  await page.bringToFront()
}

test('a payer opens an invoice from the inbox, learns why a card was refused, and pays with another one', async context => {
  const {phone, fault} = await openTown(context)
  const lucia = await phone()
  await openBill(lucia)
  await addMethod(lucia, 'Add Payment Method', 'Practice card without money')
  await button(lucia, 'Refresh').click()
  await button(lucia, 'Pay Now').click()

  // Only a distance of more than 200 px confirms the payment.
  await slide(lucia, 200, 201)
  await lucia.getByText('Payment Failed').waitFor()
  await button(lucia, 'OK').click()
  await lucia.getByText('The last payment was refused: Your card has insufficient funds.').waitFor()

  await addMethod(lucia, 'Manage Payment Profile', 'Practice card')
  // The server carries out the payment, but its first response is lost.
  await fault({endpoint: 'stripe-connected-account-pay-invoice', drop: true, times: 1})
  await button(lucia, 'Pay Now').click()
  await slide(lucia, 260)
  await lucia.getByText('Paid', {exact: true}).waitFor()
  equal(await button(lucia, 'Pay Now').count(), 0)

  await button(lucia, 'Go back').last().click()
  await lucia.getByText('Invoice Paid').waitFor()
})

test('if the response to a refused payment is lost, the invoice shows the reason, and another card can pay it', async context => {
  const {phone, fault} = await openTown(context)
  const lucia = await phone()
  await openBill(lucia)
  await addMethod(lucia, 'Add Payment Method', 'Practice card without money')
  await button(lucia, 'Refresh').click()
  await button(lucia, 'Pay Now').click()
  await fault({endpoint: 'stripe-connected-account-pay-invoice', drop: true, times: 4})
  await slide(lucia, 260)
  await lucia.getByRole('alertdialog').getByText('Your card has insufficient funds.').waitFor()
  await button(lucia, 'OK').click()

  // Now no request reaches the server, so the earlier refusal says nothing about this payment.
  await fault({endpoint: 'stripe-connected-account-pay-invoice', status: 502, reply: 'Bad gateway', times: 4})
  await button(lucia, 'Pay Now').click()
  await slide(lucia, 260)
  await lucia.getByText("we don't know whether it worked").waitFor()
  await button(lucia, 'OK').click()

  await addMethod(lucia, 'Manage Payment Profile', 'Practice card')
  await button(lucia, 'Pay Now').click()
  await slide(lucia, 260)
  await lucia.getByText('Paid', {exact: true}).waitFor()
})

test('if the payment method doesn’t load, payers aren’t asked to add one, and an invoice paid on another device shows as paid', async context => {
  const {phone, fault} = await openTown(context)
  const open = async () => {
    const page = await phone()
    await enter(page, 'member@example.org', 'Otter Creek Elementary')
    await button(page, 'Messages').click()
    await page.getByText('Picture Day for Jonah').click()
    await page.getByText('Invoice Due').waitFor()
    return page
  }
  const [noraPhone, noraTablet] = [await open(), await open()]
  await fault({endpoint: 'stripe-connected-account-fetch-customer', status: 500, times: 1})
  await noraPhone.getByText('Invoice Due').click()
  await noraPhone.getByText("That didn't load").waitFor()
  equal(await button(noraPhone, 'Add Payment Method').count(), 0)
  await button(noraPhone, 'Try again').click()
  await button(noraPhone, 'Pay Now').click()
  await button(noraPhone, 'Slide to confirm payment').waitFor()

  await noraTablet.getByText('Invoice Due').click()
  await noraTablet.bringToFront()
  await button(noraTablet, 'Pay Now').click()
  // For people who can't slide, a tap on the handle asks for confirmation instead.
  await button(noraTablet, 'Slide to confirm payment').click()
  await button(noraTablet, 'Pay').click()
  await noraTablet.getByText('has been paid. Thank you!').waitFor()

  await noraPhone.bringToFront()
  await slide(noraPhone, 260)
  await noraPhone.getByText('$25.41 has been paid. Thank you!').waitFor()
  equal(await noraPhone.getByText('Payment Failed').count(), 0)
})

/**
 * The demo data, changed so that the invoice for the Aquarium Trip is overdue and has a discount of 3 % for bank
 * payments. The trip costs $18.00, and the service fee is $0.67. Minus the discount of $0.54, the payer owes $18.13.
 */
function seedWithOverdueInvoice() {
  const {connectedAccounts} = demo.records as unknown as {connectedAccounts: Record<string, StoredAccount>}
  const invoices = Object.values(connectedAccounts.acct_ottercreek?.invoices ?? {})
  const invoice = invoices.find(({lines}) => lines.data[0]?.description === 'Aquarium Trip')
  const at = (field: string) => `/connectedAccounts/acct_ottercreek/invoices/${invoice?.id}/${field}`
  return demoWith({
    [at('due_date')]: (invoice?.created ?? 0) - 24 * 3600,
    [at('lines/data/2')]: {description: 'ACH Discount', amount: -54, metadata: {type: 'achDiscount', percent: '0.03'}},
    ...Object.fromEntries(['subtotal', 'total', 'amount_due'].map(sum => [at(sum), 1813])),
  })
}

test('if an invoice loses its bank discount during payment, the payer has to confirm the new amount', async context => {
  const {phone} = await openTown(context, {seed: seedWithOverdueInvoice()})
  const lucia = await phone(tallWindow)
  await openBill(lucia)
  const tab = lucia.waitForEvent('popup')
  await button(lucia, 'Add Payment Method').click()
  const processorPage = await tab
  const add = async (name: string, confirmation: RegExp) => {
    await processorPage.bringToFront()
    await processorPage.getByText(name).first().click()
    await button(processorPage, 'Add').click()
    await processorPage.getByText(confirmation).waitFor()
    await lucia.bringToFront()
  }
  await add('Practice bank account', /Practice Bank ••••/)
  await button(lucia, 'Refresh').click()
  await button(lucia, 'Pay Now').waitFor()
  // The new amount arrives only after the payer was asked to confirm the old one.
  const {promise: cardIsAdded, resolve: continueRequest} = Promise.withResolvers<void>()
  const delayRequest = (route: Route) => cardIsAdded.then(() => route.continue())
  await lucia.route('**/stripe-connected-account-fetch-invoice', delayRequest, {times: 1})
  await button(lucia, 'Pay Now').click()
  await button(lucia, 'Slide to confirm payment').click()
  await lucia.getByText('Pay $18.13 now?').waitFor()

  await add('Practice card', /Visa ••••/)
  continueRequest()
  await lucia.getByText('$18.67').last().waitFor()
  await button(lucia, 'Pay').click()
  await lucia.getByText('This invoice comes to $18.67 now.').waitFor()
  await button(lucia, 'OK').click()
  equal(await lucia.getByText('ACH Discount').count(), 0)
  await button(lucia, 'Pay Now').click()
  await button(lucia, 'Slide to confirm payment').click()
  await button(lucia, 'Pay').click()
  await lucia.getByText('$18.67 has been paid. Thank you!').waitFor()
  equal(await lucia.getByText('Invoice Overdue').count(), 0)
})
