import {equal, match} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {openAdmin, openMemberAsTwoAdmins} from './openAdmin.ts'
import {button, demoWith, openTown, tallWindow} from './phone.ts'

/** Makes Nora a second admin of Otter Creek, besides Priya. */
const seedWithTwoAdmins = demoWith({
  [`/apps/OtterCreekElementary/users/${uidOf('nora')}/privileges`]: {ManageUsers: true, Commerce: true},
})

const openOtterCreekAdmin = (page: Page, email: string, entry: string) =>
  openAdmin(page, email, entry, 'Otter Creek Elementary')

const openChildForm = async (page: Page, email: string) => {
  await openOtterCreekAdmin(page, email, 'All children')
  await page.getByPlaceholder('Search by name').fill('jonah w')
  await page.getByText('Jonah Whitfield', {exact: true}).click()
  await button(page, 'Edit').click()
}

test('two admins who change the same field of a child see the conflict, and no change is lost', async context => {
  const {phone} = await openTown(context, {seed: seedWithTwoAdmins})
  const [priya, nora] = [await phone(tallWindow), await phone(tallWindow)]
  await Promise.all([openChildForm(priya, 'priya@example.org'), openChildForm(nora, 'member@example.org')])

  await priya.getByLabel('Allergies').fill('Bee stings')
  await priya.getByLabel('Grade').fill('3')
  await nora.getByLabel('Allergies').fill('Penicillin')
  await nora.getByLabel('Dominant Language').fill('Spanish')
  await button(priya, 'Save').click()
  await button(priya, 'Edit').waitFor()

  await button(nora, 'Save').click()
  await nora.getByText('Somebody else has changed this too: Allergies.').waitFor()
  await button(nora, 'OK').click()
  await nora.getByText('Bee stings', {exact: true}).waitFor()
  equal(await nora.getByLabel('Allergies').inputValue(), 'Penicillin')
  await nora.getByLabel('Allergies').fill('Bee stings, penicillin')
  await button(nora, 'Save').click()
  await button(nora, 'Edit').waitFor()

  await button(priya, 'Edit').click()
  for (const page of [priya, nora]) {
    await page.getByText('Bee stings, penicillin').or(page.locator('[value="Bee stings, penicillin"]')).waitFor()
  }
  await nora.getByText('3', {exact: true}).waitFor()
  equal(await priya.getByLabel('Dominant Language').inputValue(), 'Spanish')
})

test('notes that two admins write about a member are both kept', async context => {
  const {phone} = await openTown(context)
  const [marisol, theo] = await openMemberAsTwoAdmins(phone, 'Sam Novak')
  const grandmother = 'Only her grandmother may collect her.'
  await marisol.getByLabel('Internal Notes').fill(grandmother)
  await theo.getByLabel('Internal Notes').fill('Prefers letters.')
  await button(marisol, 'Save note').click()
  await button(marisol, 'Save note').waitFor({state: 'detached'})
  await button(theo, 'Save note').click()
  await button(theo, 'OK').click()
  await theo.getByText(grandmother, {exact: true}).waitFor()
  await theo.getByLabel('Internal Notes').fill(`${grandmother} Prefers letters.`)
  await button(theo, 'Save note').click()
  await theo.getByText(grandmother, {exact: true}).waitFor({state: 'detached'})

  await button(marisol, 'Go back').last().click()
  await marisol.getByRole('button').filter({hasText: 'Sam Novak'}).click()
  match(await marisol.getByLabel('Internal Notes').inputValue(), /collect her\. Prefers letters/)
})

test('a new price survives a colleague’s new description, and a deleted product stays deleted', async context => {
  const {phone} = await openTown(context, {seed: seedWithTwoAdmins})
  const [priya, nora] = [await phone(tallWindow), await phone(tallWindow)]
  await Promise.all([
    openOtterCreekAdmin(priya, 'priya@example.org', 'Products & services'),
    openOtterCreekAdmin(nora, 'member@example.org', 'Products & services'),
  ])
  for (const page of [priya, nora]) await page.getByText('Creek green. Warm enough for recess.').click()

  await priya.getByLabel('Price').fill('41')
  await button(priya, 'Save').click()
  await priya.getByText('$41', {exact: true}).waitFor()
  await nora.getByLabel('Description').fill('Creek green, with a hood.')
  await button(nora, 'Save').click()
  await nora.getByText('Creek green, with a hood.').waitFor()
  await nora.getByText('$41', {exact: true}).waitFor()

  // Priya's list still shows the old description.
  await priya.getByText('Creek green. Warm enough for recess.').click()
  await priya.getByLabel('Description').fill('For cold days.')
  await button(priya, 'Save').click()
  await button(priya, 'OK').click()
  await priya.getByText('Creek green, with a hood.').waitFor()
  await priya.getByLabel('Description').fill('Creek green, with a hood. For cold days.')
  await button(priya, 'Save').click()
  await button(priya, 'Add another').waitFor()

  await nora.getByText('Creek green, with a hood.').click()
  await nora.getByLabel('Price').fill('45')
  await priya.getByText('Creek green, with a hood. For cold days.').click()
  await button(priya, 'Delete').click()
  await button(priya, '💥 Delete').click()
  await button(priya, 'Add another').waitFor()
  await button(nora, 'Save').click()
  await nora.getByText('This product was deleted meanwhile.').waitFor()
  await button(nora, 'OK').click()
  await nora.getByText('Creek green').waitFor({state: 'detached'})
})
