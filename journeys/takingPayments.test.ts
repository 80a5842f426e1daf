import assert from 'node:assert/strict'
import {test} from 'node:test'
import {button, demoWith, dismissSheet, enter, openTown} from './phone.ts'

const config = '/apps/MapleHollowSchool/content/globalConfig'

test('an owner sets up a payment account, and passes fees on to payers', async context => {
  const seed = demoWith({[`${config}/commerceEnabled`]: true, [`${config}/commerceBillingEnabled`]: true})
  const {phone, fault} = await openTown(context, {seed})
  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await marisol.getByText('Start selling & accepting payments').click()
  await button(marisol, 'Get started').click()

  const processor = marisol.frameLocator('iframe')
  const answers = {
    'Name of your organization': 'Maple Hollow',
    'E-mail': 'office@example.org',
    City: 'Marlow Falls',
    State: 'VT',
  }
  for (const [label, text] of Object.entries(answers)) await processor.getByLabel(label).fill(text)
  await processor.getByRole('button', {name: 'Finish'}).click()
  await processor.getByText('Payments are switched on.').waitFor()
  await dismissSheet(marisol)
  await marisol.getByText('Your account is set up').waitFor()

  await marisol.getByText('Fee Structure').click()
  await button(marisol, 'Offset Your Fees').click()
  await marisol.getByLabel('Fee Percentage:').fill('3,75')
  await marisol.getByText('$103.75').waitFor()
  await button(marisol, 'Save Settings').click()
  // The field shows the stored fee with one decimal place. Saving again must not round the fee.
  await marisol.waitForFunction(
    () => document.querySelector<HTMLInputElement>('[aria-label="Fee Percentage:"]')?.value === '3.8',
  )
  await marisol.getByText('$103.75').waitFor()
  await marisol.getByLabel('Only apply to charges above:').first().fill('0.00')
  await button(marisol, 'Save Settings').click()
  await button(marisol, 'Save Settings').waitFor()
  assert.equal(await marisol.getByText('$103.75').count(), 1)

  await fault({endpoint: 'stripe-connected-account-calculate-transaction-fees', status: 500, times: 2})
  const tuition = marisol.getByRole('radio', {name: 'Tuition'})
  await tuition.click()
  await marisol.getByText('$1000.00').waitFor()
  assert.equal(await marisol.getByText('$1037.50').count(), 0)
  await tuition.click()
  await marisol.getByText('$1037.50').waitFor()

  for (const name of ['Add Service Fee', 'Give ACH Discount']) {
    await marisol.getByRole('radiogroup', {name}).getByText('Off').click()
  }
  await button(marisol, 'Save Settings').click()
  await button(marisol, 'Offset Your Fees').waitFor()

  // Pages that were opened inside the sheet aren't steps of the browser's Back button.
  await marisol.goBack()
  await marisol.getByText('Products & services').waitFor()
})
