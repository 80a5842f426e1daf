import {equal, ok} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import demo from '../server/seeds/demo.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

test('an admin finds a child, corrects an allergy, assigns a payer and sees the new invoice', async context => {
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
  ok(save && save.y > 0, 'Save must stay visible while a field far below is edited')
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

/** Simulates moving the app to the background and back to the foreground. */
async function returnToApp(page: Page) {
  for (const state of ['hidden', 'visible']) {
    await page.evaluate(state => {
      Object.defineProperty(document, 'visibilityState', {value: state, configurable: true})
      Object.defineProperty(document, 'hidden', {value: state === 'hidden', configurable: true})
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)
  }
}

test('an app that stayed open loads the parent’s children, and later changes by the school', async context => {
  const {fault, phone, server} = await openTown(context)
  const endpoint = 'wf-fetch-own-children'
  await fault({endpoint, reply: {success: false, message: 'Wrenfield can’t be reached.'}})
  const nora = await phone({width: 400, height: 3000})
  const refused = nora.waitForResponse(`${server.origin}/api/${endpoint}`)
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await refused
  await fault({endpoint, times: 0})
  await returnToApp(nora)
  const open = async () => {
    await button(nora, 'My children').click()
    await nora.getByText('Jonah Whitfield').click()
  }
  await open()
  await nora.getByText('Peanuts. His pen is in the office, second drawer.').waitFor()
  await button(nora, 'Go back').last().click()

  const office = await phone()
  await enter(office, 'priya@example.org', 'Otter Creek Elementary')
  await button(office, 'Admin').click()
  await button(office, 'All children').click()
  await office.getByPlaceholder('Search by name').fill('jonah')
  await office.getByText('Jonah Whitfield', {exact: true}).click()
  const correct = async (allergies: string) => {
    await button(office, 'Edit').click()
    await office.getByLabel('Allergies').fill(allergies)
    await button(office, 'Save').click()
    await button(office, 'Edit').waitFor()
  }
  await correct('Peanuts and eggs')

  const read = nora.waitForResponse(`${server.origin}/api/${endpoint}`)
  await returnToApp(nora)
  await read
  await open()
  await nora.getByText('Peanuts and eggs').waitFor()

  // Returning to the home screen also reloads the children.
  await correct('Peanuts, eggs and kiwi')
  const readAgain = nora.waitForResponse(`${server.origin}/api/${endpoint}`)
  await button(nora, 'Go back').last().click()
  await readAgain
  await open()
  await nora.getByText('Peanuts, eggs and kiwi').waitFor()
})

test('a child who moved to another classroom keeps the earlier lessons', async context => {
  const path = '/wrenfield/schools/4207/children/502'
  // biome-ignore lint/suspicious/noExplicitAny: the school's records are kept as text.
  const jonah = JSON.parse((demo.records as any).wrenfield.schools['4207'].children['502'])
  const seed = demoWith({[path]: JSON.stringify({...jonah, classroom_ids: [13]})})
  const {phone} = await openTown(context, {seed})
  const nora = await phone()
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'My children').click()
  await nora.getByText('Jonah Whitfield').click()
  await nora
    .getByRole('link', {name: /Pouring Water|a lesson/})
    .first()
    .click()
  await nora.getByText('It steadies the hand for writing.').waitFor()
})

test('initials replace photos that can’t load, and after a lost response the record is shown as stored', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await page.route(/\.(png|jpe?g)/, route => route.abort())
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'All children').click()
  await page.getByPlaceholder('Search by name').fill('whitfield')
  await page.getByText('Jonah Whitfield').click()
  await page.getByText('JW', {exact: true}).last().waitFor()

  await button(page, 'Edit').click()
  await page.getByPlaceholder('First Name').fill('Jonas')
  await page.route('**/wf-authenticated-api-call', async route => {
    if (route.request().postDataJSON().method !== 'put') return route.continue()
    await route.fetch()
    await route.abort()
  })
  await button(page, 'Save').click()
  await page.getByText('Did it work?').waitFor()
  await button(page, 'OK').click()
  await button(page, 'Cancel').click()
  await page.getByText('Jonas Whitfield').last().waitFor()
  await button(page, 'Go back').last().click()
  await button(page, 'Edit').waitFor({state: 'detached'})
  await page.getByText('Jonas Whitfield').waitFor()
})
