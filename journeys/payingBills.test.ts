import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page, Route} from 'playwright-core'
import type {StoredAccount} from '../server/processor/store.ts'
import demo from '../server/seeds/demo.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

/** Drags the handle to the right by each of the distances, one after the other, and releases it each time. */
async function slide(page: Page, ...distances: number[]) {
  const handle = button(page, 'Slide to confirm payment')
  // Waits until the sheet has stopped moving.
  await handle.hover()
  const rest = await handle.boundingBox()
  if (!rest) throw new Error('There is nothing to slide.')
  for (const distance of distances) {
    await until(async () => (await handle.boundingBox())?.x === rest.x)
    await page.mouse.move(rest.x + rest.width / 2, rest.y + rest.height / 2)
    await page.mouse.down()
    await page.mouse.move(rest.x + rest.width / 2 + distance, rest.y + rest.height / 2, {steps: 4})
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
  const portal = await tab
  await portal.bringToFront()
  await portal.getByText(name).filter({visible: true}).first().click()
  await button(portal, 'Add').click()
  await portal.getByText('Default', {exact: true}).waitFor()
  // Two open tabs compete for animation frames, which the slide gesture needs.
  await portal.close()
  await page.bringToFront()
}

test('a payer opens an invoice from the inbox, learns why a card was refused, and pays with another one', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone()
  await openBill(page)
  await addMethod(page, 'Add Payment Method', 'Practice card without money')
  await button(page, 'Refresh').click()
  await button(page, 'Pay Now').click()

  await slide(page, 200, 201)
  await page.getByText('Payment Failed').waitFor()
  await button(page, 'OK').click()
  await page.getByText('The last payment was refused: Your card has insufficient funds.').waitFor()

  await addMethod(page, 'Manage Payment Profile', 'Practice card')
  await fault({endpoint: 'stripe-connected-account-pay-invoice', drop: true, times: 1})
  await button(page, 'Pay Now').click()
  await slide(page, 260)
  await page.getByText('Paid', {exact: true}).waitFor()
  equal(await button(page, 'Pay Now').count(), 0)

  await button(page, 'Go back').last().click()
  await page.getByText('Invoice Paid').waitFor()
})

test('if the response to a refused payment is lost, the invoice shows the reason, and another card can pay it', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone()
  await openBill(page)
  await addMethod(page, 'Add Payment Method', 'Practice card without money')
  await button(page, 'Refresh').click()
  await button(page, 'Pay Now').click()
  await fault({endpoint: 'stripe-connected-account-pay-invoice', drop: true, times: 4})
  await slide(page, 260)
  await page.getByRole('alertdialog').getByText('Your card has insufficient funds.').waitFor()
  await button(page, 'OK').click()

  // Now no request reaches the server, so the earlier refusal says nothing about this payment.
  await fault({endpoint: 'stripe-connected-account-pay-invoice', status: 502, reply: 'Bad gateway', times: 4})
  await button(page, 'Pay Now').click()
  await slide(page, 260)
  await page.getByText("we don't know whether it worked").waitFor()
  await button(page, 'OK').click()

  await addMethod(page, 'Manage Payment Profile', 'Practice card')
  await button(page, 'Pay Now').click()
  await slide(page, 260)
  await page.getByText('Paid', {exact: true}).waitFor()
})

test('a failed look-up of cards doesn’t ask for a new card, and a second payment shows the invoice as paid', async context => {
  const {phone, fault} = await openTown(context)
  const open = async () => {
    const page = await phone()
    await enter(page, 'member@example.org', 'Otter Creek Elementary')
    await button(page, 'Messages').click()
    await page.getByText('Picture Day for Jonah').click()
    await page.getByText('Invoice Due').waitFor()
    return page
  }
  const [kitchen, office] = [await open(), await open()]
  await fault({endpoint: 'stripe-connected-account-fetch-customer', status: 500, times: 1})
  await kitchen.getByText('Invoice Due').click()
  await kitchen.getByText("That didn't load").waitFor()
  equal(await button(kitchen, 'Add Payment Method').count(), 0)
  await button(kitchen, 'Try again').click()
  await button(kitchen, 'Pay Now').click()
  await button(kitchen, 'Slide to confirm payment').waitFor()

  await office.getByText('Invoice Due').click()
  await office.bringToFront()
  await button(office, 'Pay Now').click()
  // For people who can't slide, a tap on the handle asks for confirmation instead.
  await button(office, 'Slide to confirm payment').click()
  await button(office, 'Pay').click()
  await office.getByText('has been paid. Thank you!').waitFor()

  await kitchen.bringToFront()
  await slide(kitchen, 260)
  await kitchen.getByText('$25.41 has been paid. Thank you!').waitFor()
  equal(await kitchen.getByText('Payment Failed').count(), 0)
})

/** The invoice for the Aquarium Trip, overdue and with the discount for bank payments. */
function lateWithDiscount() {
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
  const {phone} = await openTown(context, {seed: lateWithDiscount()})
  const page = await phone({width: 400, height: 1500})
  await openBill(page)
  const tab = page.waitForEvent('popup')
  await button(page, 'Add Payment Method').click()
  const portal = await tab
  const add = async (name: string, shown: RegExp) => {
    await portal.bringToFront()
    await portal.getByText(name).first().click()
    await button(portal, 'Add').click()
    await portal.getByText(shown).waitFor()
    await page.bringToFront()
  }
  await add('Practice bank account', /Practice Bank ••••/)
  await button(page, 'Refresh').click()
  await page.getByText('Invoice Overdue').waitFor()
  const {promise: cardIsAdded, resolve: confirmCard} = Promise.withResolvers<void>()
  const readLater = (route: Route) => cardIsAdded.then(() => route.continue())
  await page.route('**/stripe-connected-account-fetch-invoice', readLater, {times: 1})
  await button(page, 'Pay Now').click()
  await button(page, 'Slide to confirm payment').click()
  await page.getByText('Pay $18.13 now?').waitFor()

  await add('Practice card', /Visa ••••/)
  confirmCard()
  await page.getByText('$18.67').last().waitFor()
  await button(page, 'Pay').click()
  await page.getByText('This bill comes to $18.67 now.').waitFor()
  await button(page, 'OK').click()
  equal(await page.getByText('ACH Discount').count(), 0)
  await button(page, 'Pay Now').click()
  await button(page, 'Slide to confirm payment').click()
  await button(page, 'Pay').click()
  await page.getByText('$18.67 has been paid. Thank you!').waitFor()
  equal(await page.getByText('Invoice Overdue').count(), 0)
})
