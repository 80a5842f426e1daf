import {equal, ok} from 'node:assert/strict'
import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('the office finds a child, corrects an allergy, chooses who pays, and sees the bill that it sends', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone()
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'All children').click()
  await page.getByPlaceholder('Search by name').fill('jonah w')
  await page.getByText('1 child', {exact: true}).waitFor()
  await page.getByText('Jonah Whitfield').click()

  await button(page, 'Edit').click()
  await page.getByLabel('Allergies').fill('Peanuts and eggs')
  const save = await button(page, 'Save').boundingBox()
  ok(save && save.y > 0, 'Save stays in sight, however far down somebody types')
  await button(page, 'Save').click()
  await page.getByText('Peanuts and eggs').waitFor()

  await fault({endpoint: 'stripe-connected-account-fetch-customer', status: 500, times: 1})
  await button(page, 'Assign Payment Profile').click()
  await page.getByPlaceholder('Search for a user...').fill('luc')
  await page.getByRole('option', {name: 'Lucía Ferrer'}).click()
  await button(page, 'OK').click()
  await page.getByText('No payment profile has been assigned to this child.').waitFor()
  equal(await button(page, "Bill Jonah's Account").count(), 0)

  await button(page, 'Assign Payment Profile').click()
  await page.getByRole('option', {name: 'Lucía Ferrer'}).click()
  await button(page, "Bill Jonah's Account").click()
  await button(page, 'Add Item').click()
  await button(page, 'Add Custom Item').click()
  await page.getByLabel('Amount').fill('12.50')
  await page.getByLabel('Description').fill('Paint Smock')
  await button(page, 'Bill Lucía $12.50').click()

  await page.getByText("Successfully billed Jonah's account.").waitFor()
  await button(page, 'Bill Again').waitFor()
  await page.getByText('Paint Smock').waitFor()
})
