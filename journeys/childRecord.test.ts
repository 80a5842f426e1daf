import {equal, ok} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import demo from '../server/seeds/demo.ts'
import {button, demoWith, enter, openTown, tallWindow} from './phone.ts'

test('an admin finds a child, corrects an allergy, assigns a payer and sees the new invoice', async context => {
  const {phone, fault} = await openTown(context)
  const priya = await phone()
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'All children').click()
  await priya.getByPlaceholder('Search by name').fill('jonah w')
  await priya.getByText('1 child', {exact: true}).waitFor()
  await priya.getByText('Jonah Whitfield').click()

  await button(priya, 'Edit').click()
  await priya.getByLabel('Allergies').fill('Peanuts and eggs')
  const save = await button(priya, 'Save').boundingBox()
  ok(save && save.y > 0, 'Save must stay visible while a field far below is edited')
  await button(priya, 'Save').click()
  await priya.getByText('Peanuts and eggs').waitFor()

  await fault({endpoint: 'stripe-connected-account-fetch-customer', status: 500, times: 1})
  await button(priya, 'Assign Payment Profile').click()
  await priya.getByPlaceholder('Search for a user...').fill('luc')
  await priya.getByRole('option', {name: 'Lucía Ferrer'}).click()
  await button(priya, 'OK').click()
  await priya.getByText('No payment profile has been assigned to this child.').waitFor()
  equal(await button(priya, "Bill Jonah's Account").count(), 0)

  await button(priya, 'Assign Payment Profile').click()
  await priya.getByRole('option', {name: 'Lucía Ferrer'}).click()
  await button(priya, "Bill Jonah's Account").click()
  await button(priya, 'Add Item').click()
  await button(priya, 'Add Custom Item').click()
  await priya.getByLabel('Amount').fill('12.50')
  await priya.getByLabel('Description').fill('Paint Smock')
  await button(priya, 'Bill Lucía $12.50').click()

  await priya.getByText("Successfully billed Jonah's account.").waitFor()
  await button(priya, 'Bill Again').waitFor()
  await priya.getByText('Paint Smock').waitFor()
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

test('returning to the open app reloads a parent’s children, with the school’s latest changes', async context => {
  const {fault, phone, server} = await openTown(context)
  const endpoint = 'wf-fetch-own-children'
  await fault({endpoint, reply: {success: false, message: 'Wrenfield can’t be reached.'}})
  const nora = await phone(tallWindow)
  const refusedResponse = nora.waitForResponse(`${server.origin}/api/${endpoint}`)
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await refusedResponse
  // Ends the fault.
  await fault({endpoint, times: 0})
  await returnToApp(nora)
  const open = async () => {
    await button(nora, 'My children').click()
    await nora.getByText('Jonah Whitfield').click()
  }
  await open()
  await nora.getByText('Peanuts. His pen is in the office, second drawer.').waitFor()
  await button(nora, 'Go back').last().click()

  const priya = await phone()
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'All children').click()
  await priya.getByPlaceholder('Search by name').fill('jonah')
  await priya.getByText('Jonah Whitfield', {exact: true}).click()
  const changeAllergies = async (allergies: string) => {
    await button(priya, 'Edit').click()
    await priya.getByLabel('Allergies').fill(allergies)
    await button(priya, 'Save').click()
    await button(priya, 'Edit').waitFor()
  }
  await changeAllergies('Peanuts and eggs')

  const reloaded = nora.waitForResponse(`${server.origin}/api/${endpoint}`)
  await returnToApp(nora)
  await reloaded
  await open()
  await nora.getByText('Peanuts and eggs').waitFor()

  // Returning to the home screen also reloads the children.
  await changeAllergies('Peanuts, eggs and kiwi')
  const reloadedAgain = nora.waitForResponse(`${server.origin}/api/${endpoint}`)
  await button(nora, 'Go back').last().click()
  await reloadedAgain
  await open()
  await nora.getByText('Peanuts, eggs and kiwi').waitFor()
})

test('after a child has moved to another classroom, the parent can still read about earlier lessons', async context => {
  const path = '/wrenfield/schools/4207/children/502'
  // biome-ignore lint/suspicious/noExplicitAny: the type `Json` would need a check at each level.
  const jonah = JSON.parse((demo.records as any).wrenfield.schools['4207'].children['502'])
  const seed = demoWith({[path]: JSON.stringify({...jonah, classroom_ids: [13]})})
  const {phone} = await openTown(context, {seed})
  const nora = await phone()
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'My children').click()
  await nora.getByText('Jonah Whitfield').click()
  await nora.getByRole('link', {name: 'Pouring Water'}).first().click()
  await nora.getByText('It steadies the hand for writing.').waitFor()
})

test('initials replace missing photos, and a saved name is shown even if the response was lost', async context => {
  const {phone} = await openTown(context)
  const priya = await phone()
  await priya.route(/\.(png|jpe?g)/, route => route.abort())
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'All children').click()
  await priya.getByPlaceholder('Search by name').fill('whitfield')
  await priya.getByText('Jonah Whitfield').click()
  await priya.getByText('JW', {exact: true}).last().waitFor()

  await button(priya, 'Edit').click()
  await priya.getByPlaceholder('First Name').fill('Jonas')
  await priya.route('**/wf-authenticated-api-call', async route => {
    if (route.request().postDataJSON().method !== 'put') return route.continue()
    await route.fetch()
    await route.abort()
  })
  await button(priya, 'Save').click()
  await priya.getByText('Did it work?').waitFor()
  await button(priya, 'OK').click()
  await button(priya, 'Cancel').click()
  await priya.getByText('Jonas Whitfield').last().waitFor()
  await button(priya, 'Go back').last().click()
  await button(priya, 'Edit').waitFor({state: 'detached'})
  await priya.getByText('Jonas Whitfield').waitFor()
})
