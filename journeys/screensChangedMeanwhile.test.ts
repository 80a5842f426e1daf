import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {openAdmin} from './openAdmin.ts'
import {button, demoWith, enter, openTown, tallWindow} from './phone.ts'
import {openRecords} from './records.ts'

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
  const [marisol, theo, parent] = [await phone(tallWindow), await phone(tallWindow), await phone()]
  await Promise.all([
    openEditor(marisol, 'creator@example.org', 'Buses'),
    openEditor(theo, 'admin@example.org', 'Buses'),
  ])

  await marisol.getByText('Only specific account types have access').click()
  for (const name of ['Parent', 'Student']) await marisol.getByRole('checkbox', {name, exact: true}).click()
  await saveScreen(marisol)
  await theo.getByLabel('Title').fill('Bus Times')
  await saveScreen(theo)

  const {txtName, allowedAccountTypes} = await read('content/allPortals/metadata/bus')
  deepEqual([txtName, allowedAccountTypes], ['Bus Times', {faculty: true, parent: false, student: false}])
  await Promise.all(
    [marisol, theo].map(async page => {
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
  const [marisol, theo] = [await phone(tallWindow), await phone(tallWindow)]
  await Promise.all([
    openEditor(theo, 'admin@example.org', 'Our Website'),
    openEditor(marisol, 'creator@example.org', 'Our Website'),
  ])
  await button(marisol, 'Delete Screen').click()
  await button(marisol, '💥 Delete').click()
  await marisol.getByText('Our Website').waitFor({state: 'detached'})

  await theo.getByLabel('Title').fill('Website')
  await button(theo, 'Save Changes').click()
  await theo.getByText("This screen doesn't exist any more.").waitFor()
  deepEqual(
    [await read('content/allPortals/metadata/website'), await read('content/allPortals/content/website')],
    [null, null],
  )
})

test('a creator customizes their home screen without changing a separate default home screen', async context => {
  const follow = {trackOneHomeScreenForAllDefaults: true, userToTrack: uidOf('marisol')}
  const seed = demoWith({[`/apps/${schoolID}/content/globalConfig/defaultPortalsConfig`]: follow})
  const {phone, server} = await openTown(context, {seed})
  const read = await openRecords(context, server.origin)
  const [marisolPhone, marisolLaptop] = [await phone(), await phone(tallWindow)]
  const before = await read('userAccountConfig/accountTypes/parent/defaultPortals')
  await enter(marisolPhone, 'creator@example.org')
  await button(marisolPhone, 'Customize').click()

  await enter(marisolLaptop, 'creator@example.org')
  await button(marisolLaptop, 'Admin').click()
  await marisolLaptop.getByText('Home screen arrangement').click()
  await marisolLaptop.getByText('Use a separate default home screen arrangement').click()
  await button(marisolLaptop, 'Set by Account Type').waitFor()

  await button(marisolPhone, 'Remove Lunch').click()
  await marisolPhone.getByText('LUNCH').waitFor({state: 'detached'})
  await button(marisolPhone, 'Done').click()
  await marisolPhone.reload()
  await marisolPhone.getByText('CALENDAR').waitFor()
  equal(await marisolPhone.getByText('LUNCH').count(), 0)
  deepEqual(await read('userAccountConfig/accountTypes/parent/defaultPortals'), before)
})

test('a screen that was added for everyone stays when a member then changes their home screen', async context => {
  const {phone} = await openTown(context)
  const [theo, parent] = [await phone(tallWindow), await phone()]
  await enter(parent, 'dan@example.org')
  await button(parent, 'Customize').click()
  await button(parent, 'Remove Lunch').waitFor()

  await openEditor(theo, 'admin@example.org', 'Term Dates')
  await theo.getByLabel('Title').fill('Holidays')
  await saveScreen(theo)
  await button(theo, 'Add for Everyone').click()
  await button(theo, 'Add as the first portal').click()
  await theo.getByText("This portal has been added to everyone's home screen.").waitFor()

  await button(parent, 'Remove Lunch').click()
  await button(parent, 'Done').click()
  await parent.getByText('HOLIDAYS').waitFor()
  equal(await parent.getByText('LUNCH').count(), 0)
})

test('changes to the default home screen from two devices are merged', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [marisolPhone, marisolLaptop] = [await phone(tallWindow), await phone(tallWindow)]
  await Promise.all(
    [marisolPhone, marisolLaptop].map(async page => {
      await enter(page, 'creator@example.org')
      await button(page, 'Admin').click()
      await page.getByText('Home screen arrangement').click()
      await button(page, 'Set by Account Type').click()
      await page.getByRole('combobox').click()
      await page.getByText('Parent', {exact: true}).click()
      await button(page, 'Remove Buses').waitFor()
    }),
  )
  await button(marisolLaptop, 'Add Screens').click()

  await button(marisolPhone, 'Remove Buses').click()
  await button(marisolLaptop, 'Term Dates').click()
  for (const page of [marisolPhone, marisolLaptop]) {
    await button(page, 'Remove Term Dates').waitFor()
    await button(page, 'Remove Buses').waitFor({state: 'detached'})
  }
  const names: string[] = await read('userAccountConfig/accountTypes/parent/defaultPortals')
  deepEqual([names.includes('bus'), names.includes('parents'), names.at(-1)], [false, true, 'termDates'])
})

test('if two admins edit the same text, both versions stay, and the second admin sees the conflict', async context => {
  const {phone} = await openTown(context)
  const [marisol, theo, parent] = [await phone(), await phone(), await phone()]
  const line = 'Here is what is happening at Maple Hollow between now and Friday.'
  const correct = async (page: Page, text: string) => {
    await page.getByLabel('Text', {exact: true}).first().fill(text)
    await button(page, 'Done editing').click()
    await page.getByText('💾 Save').click()
    await button(page, 'Edit the content').waitFor()
  }
  for (const [page, email] of [
    [marisol, 'creator@example.org'],
    [theo, 'admin@example.org'],
  ] as const) {
    await enter(page, email)
    await page.getByText('THIS WEEK').click()
    await page.getByText(line).waitFor()
    await button(page, 'Edit the content').click()
    await page.getByText('✍️ Edit').click()
    await page.getByLabel('Text', {exact: true}).first().waitFor()
  }
  await correct(marisol, 'Soup at noon')
  await correct(theo, 'Pie at one')
  await theo.getByText('Theirs: “Soup at noon”').waitFor()
  await button(theo, 'Show Me').click()
  equal(await theo.locator('textarea:focus').inputValue(), 'Pie at one')

  await enter(parent, 'dan@example.org')
  await parent.getByText('THIS WEEK').click()
  await parent.getByText('Soup at noon').waitFor()
  await parent.getByText('Pie at one').waitFor()
})
