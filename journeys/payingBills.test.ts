import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown, until} from './phone.ts'

/** Draws the handle so far to the right and lets it go, time after time. */
async function slide(page: Page, ...distances: number[]) {
  const handle = button(page, 'Slide to confirm payment')
  // Once its sheet stands.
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

/** On the payment processor's page, which the named button opens. */
async function addMethod(page: Page, opener: string, name: string) {
  const tab = page.waitForEvent('popup')
  await button(page, opener).click()
  const portal = await tab
  await portal.bringToFront()
  await portal.getByText(name).filter({visible: true}).first().click()
  await button(portal, 'Add').click()
  await portal.getByText('Default', {exact: true}).waitFor()
  // Two open tabs compete for frames, and the slide to pay needs them.
  await portal.close()
  await page.bringToFront()
}

test('a parent opens a bill from the inbox, adds a card, hears why it is refused, and pays with another one', async context => {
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

test('a card is refused and nobody hears of it: the bill says why, and the next card pays it', async context => {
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

  // Now nothing reaches the server, and what was refused before says nothing about that.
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

test('a parent whose card isn’t found at once isn’t asked for one, and who pays second sees the bill paid', async context => {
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
  // Whose hands can't slide is asked instead.
  await button(office, 'Slide to confirm payment').click()
  await button(office, 'Pay').click()
  await office.getByText('has been paid. Thank you!').waitFor()

  await kitchen.bringToFront()
  await slide(kitchen, 260)
  await kitchen.getByText('$25.41 has been paid. Thank you!').waitFor()
  equal(await kitchen.getByText('Payment Failed').count(), 0)
})
