import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {openAdmin, tall} from './colleagues.ts'
import {button, demoWith, enter, openTown} from './phone.ts'
import {openRecords} from './records.ts'

// Two people have the same record open, and each changes a different part of it. Both changes must be kept.

const openEditor = async (page: Page, email: string, screen: string) => {
  await openAdmin(page, email, 'All screens')
  await page.getByText(screen, {exact: true}).click()
  await page.getByLabel('Title').waitFor()
}

const saveScreen = async (page: Page) => {
  await button(page, 'Save Changes').click()
  await page.getByText('The screen has been updated.').waitFor()
}

test('a screen that was restricted to teachers stays restricted when a colleague renames it', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [head, office, parent] = [await phone(tall), await phone(tall), await phone()]
  await Promise.all([
    openEditor(head, 'creator@example.org', 'Buses'),
    openEditor(office, 'admin@example.org', 'Buses'),
  ])

  await head.getByText('Only specific account types have access').click()
  for (const name of ['Parent', 'Student']) await head.getByRole('checkbox', {name, exact: true}).click()
  await saveScreen(head)
  await office.getByLabel('Title').fill('Bus Times')
  await saveScreen(office)

  const {txtName, allowedAccountTypes} = await read('content/allPortals/metadata/bus')
  deepEqual([txtName, allowedAccountTypes], ['Bus Times', {faculty: true, parent: false, student: false}])
  await Promise.all(
    [head, office].map(async page => {
      await page.goBack()
      await page.getByText(/^(Buses|Bus Times)$/).click()
      await page.getByText('Only these account types can access this screen').waitFor()
      equal(await page.getByLabel('Title').inputValue(), 'Bus Times')
    }),
  )
  await enter(parent, 'dan@example.org')
  await parent.getByText('LUNCH').waitFor()
  equal(await parent.getByText(/^BUS/).count(), 0)
})

test('a deleted screen stays deleted, and an admin who still edits it is told', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [head, office] = [await phone(tall), await phone(tall)]
  await Promise.all([
    openEditor(office, 'admin@example.org', 'Our Website'),
    openEditor(head, 'creator@example.org', 'Our Website'),
  ])
  await button(head, 'Delete Screen').click()
  await button(head, '💥 Delete').click()
  await head.getByText('Our Website').waitFor({state: 'detached'})

  await office.getByLabel('Title').fill('Website')
  await button(office, 'Save Changes').click()
  await office.getByText("This screen doesn't exist any more.").waitFor()
  deepEqual(
    [await read('content/allPortals/metadata/website'), await read('content/allPortals/content/website')],
    [null, null],
  )
})

test('a creator whose home screen is no longer the default changes only their own', async context => {
  const follow = {trackOneHomeScreenForAllDefaults: true, userToTrack: uidOf('marisol')}
  const seed = demoWith({[`/apps/${schoolID}/content/globalConfig/defaultPortalsConfig`]: follow})
  const {phone, server} = await openTown(context, {seed})
  const read = await openRecords(context, server.origin)
  const [pocket, desk] = [await phone(), await phone(tall)]
  const before = await read('userAccountConfig/accountTypes/parent/defaultPortals')
  await enter(pocket, 'creator@example.org')
  await button(pocket, 'Customize').click()

  await enter(desk, 'creator@example.org')
  await button(desk, 'Admin').click()
  await desk.getByText('Home screen arrangement').click()
  await desk.getByText('Use a separate default home screen arrangement').click()
  await button(desk, 'Set by Account Type').waitFor()

  await button(pocket, 'Remove Lunch').click()
  await pocket.getByText('LUNCH').waitFor({state: 'detached'})
  await button(pocket, 'Done').click()
  await pocket.reload()
  await pocket.getByText('CALENDAR').waitFor()
  equal(await pocket.getByText('LUNCH').count(), 0)
  deepEqual(await read('userAccountConfig/accountTypes/parent/defaultPortals'), before)
})

test('a screen that was added for everyone stays when a member then changes their home screen', async context => {
  const {phone} = await openTown(context)
  const [office, parent] = [await phone(tall), await phone()]
  await enter(parent, 'dan@example.org')
  await button(parent, 'Customize').click()
  await button(parent, 'Remove Lunch').waitFor()

  await openEditor(office, 'admin@example.org', 'Term Dates')
  await office.getByLabel('Title').fill('Holidays')
  await saveScreen(office)
  await button(office, 'Add for Everyone').click()
  await button(office, 'Add as the first portal').click()
  await office.getByText("This portal has been added to everyone's home screen.").waitFor()

  await button(parent, 'Remove Lunch').click()
  await button(parent, 'Done').click()
  await parent.getByText('HOLIDAYS').waitFor()
  equal(await parent.getByText('LUNCH').count(), 0)
})

test('changes of two admins to the default home screen are merged', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [head, helper] = [await phone(tall), await phone(tall)]
  await Promise.all(
    [head, helper].map(async page => {
      await enter(page, 'creator@example.org')
      await button(page, 'Admin').click()
      await page.getByText('Home screen arrangement').click()
      await button(page, 'Set by Account Type').click()
      await page.getByRole('combobox').click()
      await page.getByText('Parent', {exact: true}).click()
      await button(page, 'Remove Buses').waitFor()
    }),
  )
  await button(helper, 'Add Screens').click()

  await button(head, 'Remove Buses').click()
  await button(helper, 'Term Dates').click()
  for (const page of [head, helper]) {
    await button(page, 'Remove Term Dates').waitFor()
    await button(page, 'Remove Buses').waitFor({state: 'detached'})
  }
  const names: string[] = await read('userAccountConfig/accountTypes/parent/defaultPortals')
  deepEqual([names.includes('bus'), names.includes('parents'), names.at(-1)], [false, true, 'termDates'])
})

test('if two admins edit the same text, both versions are kept, and the second admin is led to the conflict', async context => {
  const {phone} = await openTown(context)
  const [head, office, parent] = [await phone(), await phone(), await phone()]
  const line = 'Here is what is happening at Maple Hollow between now and Friday.'
  const correct = async (page: Page, text: string) => {
    await page.getByLabel('Text', {exact: true}).first().fill(text)
    await button(page, 'Done editing').click()
    await page.getByText('💾 Save').click()
    await button(page, 'Edit the content').waitFor()
  }
  for (const [page, email] of [
    [head, 'creator@example.org'],
    [office, 'admin@example.org'],
  ] as const) {
    await enter(page, email)
    await page.getByText('THIS WEEK').click()
    await page.getByText(line).waitFor()
    await button(page, 'Edit the content').click()
    await page.getByText('✍️ Edit').click()
    await page.getByLabel('Text', {exact: true}).first().waitFor()
  }
  await correct(head, 'Soup at noon')
  await correct(office, 'Pie at one')
  await office.getByText('Theirs: “Soup at noon”').waitFor()
  await button(office, 'Show Me').click()
  equal(await office.locator('textarea:focus').inputValue(), 'Pie at one')

  await enter(parent, 'dan@example.org')
  await parent.getByText('THIS WEEK').click()
  await parent.getByText('Soup at noon').waitFor()
  await parent.getByText('Pie at one').waitFor()
})
