import assert from 'node:assert/strict'
import {test} from 'node:test'
import {button, demoWith, enter, openTown} from './phone.ts'

const config = '/apps/MapleHollowSchool/content/globalConfig'

test('an owner sets up a payment account, and passes fees on to payers', async context => {
  const seed = demoWith({[`${config}/commerceEnabled`]: true, [`${config}/commerceBillingEnabled`]: true})
  const {phone, fault} = await openTown(context, {seed})
  const page = await phone()
  await enter(page, 'creator@example.org')
  await button(page, 'Admin').click()
  await page.getByText('Start selling & accepting payments').click()
  await button(page, 'Get started').click()

  const processor = page.frameLocator('iframe')
  const answers = {
    'Name of your organization': 'Maple Hollow',
    'E-mail': 'office@example.org',
    City: 'Marlow Falls',
    State: 'VT',
  }
  for (const [label, text] of Object.entries(answers)) await processor.getByLabel(label).fill(text)
  await processor.getByRole('button', {name: 'Finish'}).click()
  await processor.getByText('Payments are switched on.').waitFor()
  await button(page, 'Dismiss').click({position: {x: 20, y: 20}})
  await page.getByText('Your account is set up').waitFor()

  await page.getByText('Fee Structure').click()
  await button(page, 'Offset Your Fees').click()
  await page.getByLabel('Fee Percentage:').fill('3,75')
  await page.getByText('$103.75').waitFor()
  await button(page, 'Save Settings').click()
  // The field shows the stored fee with one decimal place. Saving again must not round the fee.
  await page.waitForFunction(
    () => document.querySelector<HTMLInputElement>('[aria-label="Fee Percentage:"]')?.value === '3.8',
  )
  await page.getByText('$103.75').waitFor()
  await page.getByLabel('Only apply to charges above:').first().fill('0.00')
  await button(page, 'Save Settings').click()
  await button(page, 'Save Settings').waitFor()
  assert.equal(await page.getByText('$103.75').count(), 1)

  await fault({endpoint: 'stripe-connected-account-calculate-transaction-fees', status: 500, times: 2})
  const tuition = page.getByRole('radio', {name: 'Tuition'})
  await tuition.click()
  await page.getByText('$1000.00').waitFor()
  assert.equal(await page.getByText('$1037.50').count(), 0)
  await tuition.click()
  await page.getByText('$1037.50').waitFor()

  for (const name of ['Add Service Fee', 'Give ACH Discount']) {
    await page.getByRole('radiogroup', {name}).getByText('Off').click()
  }
  await button(page, 'Save Settings').click()
  await button(page, 'Offset Your Fees').waitFor()

  // Pages that were opened inside the sheet aren't steps of the browser's Back button.
  await page.goBack()
  await page.getByText('Products & services').waitFor()
})
