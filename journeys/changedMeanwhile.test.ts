import {deepEqual, equal, match} from 'node:assert/strict'
import {type TestContext, test} from 'node:test'
import {signInWithEmailAndPassword} from 'firebase/auth'
import {get, ref} from 'firebase/database'
import type {Page} from 'playwright-core'
import {accounts, password, uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {connect, disconnect} from '../server/testClient.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

// Two people have the same thing open, and each changes something else of it: both changes stay.

const tall = {width: 400, height: 1800}

/** Reads records of the school, as its head may. */
async function openRecords(context: TestContext, origin: string) {
  context.after(disconnect)
  const {auth, database} = connect(origin)
  await signInWithEmailAndPassword(auth, accounts.marisol.email, password)
  return async (path: string) => (await get(ref(database, `apps/${schoolID}/${path}`))).val()
}

const openAdmin = async (page: Page, email: string, row: string) => {
  await enter(page, email)
  await button(page, 'Admin').click()
  await page.getByText(row, {exact: true}).click()
}

const openEditor = async (page: Page, email: string, screen: string) => {
  await enter(page, email)
  await button(page, 'Admin').click()
  await page.getByText('All screens').click()
  await page.getByText(screen, {exact: true}).click()
  await page.getByLabel('Title').waitFor()
}
const saveScreen = async (page: Page) => {
  await button(page, 'Save Changes').click()
  await page.getByText('The screen has been updated.').waitFor()
}

test('a screen that was restricted to teachers stays so when somebody else gives it another name', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [head, office, parent] = [await phone(tall), await phone(tall), await phone()]
  await openEditor(head, 'creator@example.org', 'Buses')
  await openEditor(office, 'admin@example.org', 'Buses')

  await head.getByText('Only specific account types have access').click()
  for (const name of ['Parent', 'Student']) await head.getByRole('checkbox', {name, exact: true}).click()
  await saveScreen(head)
  await office.getByLabel('Title').fill('Bus Times')
  await saveScreen(office)

  const {txtName, allowedAccountTypes} = await read('content/allPortals/metadata/bus')
  deepEqual([txtName, allowedAccountTypes], ['Bus Times', {faculty: true, parent: false, student: false}])
  for (const page of [head, office]) {
    await page.goBack()
    await page.getByText(/^(Buses|Bus Times)$/).click()
    await page.getByText('Only these account types can access this screen').waitFor()
    equal(await page.getByLabel('Title').inputValue(), 'Bus Times')
  }
  await enter(parent, 'dan@example.org')
  await parent.getByText('LUNCH').waitFor()
  equal(await parent.getByText(/^BUS/).count(), 0)
})

test('a screen that was deleted stays so, and whoever still edits it is told', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [head, office] = [await phone(tall), await phone(tall)]
  await openEditor(office, 'admin@example.org', 'Our Website')
  await openEditor(head, 'creator@example.org', 'Our Website')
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

test('a creator whom the app doesn’t follow any more arranges nobody else’s home screen', async context => {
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

test('a screen that was added for everyone stays with whoever arranges their home screen next', async context => {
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

test('two admins arrange what parents start with, who keep their chat', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [head, helper] = [await phone(tall), await phone(tall)]
  for (const page of [head, helper]) {
    await enter(page, 'creator@example.org')
    await button(page, 'Admin').click()
    await page.getByText('Home screen arrangement').click()
    await button(page, 'Set by Account Type').click()
    await page.getByRole('combobox').click()
    await page.getByText('Parent', {exact: true}).click()
    await button(page, 'Remove Buses').waitFor()
  }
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

/** Otter Creek's office with a colleague of Priya's. */
const twoInOffice = demoWith({
  [`/apps/OtterCreekElementary/users/${uidOf('nora')}/privileges`]: {ManageUsers: true, Commerce: true},
})

const openOffice = async (page: Page, email: string, list: string) => {
  await enter(page, email, 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await page.getByText(list, {exact: true}).click()
}

const openChild = async (page: Page, email: string) => {
  await openOffice(page, email, 'All children')
  await page.getByPlaceholder('Search by name').fill('jonah w')
  await page.getByText('Jonah Whitfield', {exact: true}).click()
  await button(page, 'Edit').click()
}

test('two allergies of a child, written down by two people, are both there', async context => {
  const {phone} = await openTown(context, {seed: twoInOffice})
  const [priya, nora] = [await phone(tall), await phone(tall)]
  await openChild(priya, 'priya@example.org')
  await openChild(nora, 'member@example.org')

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

test('what two people note about a member is both there', async context => {
  const {phone} = await openTown(context)
  const [head, office] = [await phone(tall), await phone(tall)]
  for (const [page, email] of [
    [head, 'creator@example.org'],
    [office, 'admin@example.org'],
  ] as const) {
    await enter(page, email)
    await button(page, 'Admin').click()
    await button(page, 'All members').click()
    await page.getByPlaceholder('Search by name or email').fill('sam')
    await page.getByRole('button').filter({hasText: 'Sam Novak'}).click()
    await page.getByLabel('Internal Notes').waitFor()
  }
  const grandmother = 'Only her grandmother may collect her.'
  await head.getByLabel('Internal Notes').fill(grandmother)
  await office.getByLabel('Internal Notes').fill('Prefers letters.')
  await button(head, 'Save note').click()
  await button(head, 'Save note').waitFor({state: 'detached'})
  await button(office, 'Save note').click()
  await button(office, 'OK').click()
  await office.getByText(grandmother, {exact: true}).waitFor()
  await office.getByLabel('Internal Notes').fill(`${grandmother} Prefers letters.`)
  await button(office, 'Save note').click()
  await office.getByText(grandmother, {exact: true}).waitFor({state: 'detached'})

  await button(head, 'Go back').last().click()
  await head.getByRole('button').filter({hasText: 'Sam Novak'}).click()
  match(await head.getByLabel('Internal Notes').inputValue(), /collect her\. Prefers letters/)
})

test('a new price stays when somebody else describes the product anew, and what is sold no more stays so', async context => {
  const {phone} = await openTown(context, {seed: twoInOffice})
  const [priya, nora] = [await phone(tall), await phone(tall)]
  await openOffice(priya, 'priya@example.org', 'Products & services')
  await openOffice(nora, 'member@example.org', 'Products & services')
  for (const page of [priya, nora]) await page.getByText('Creek green. Warm enough for recess.').click()

  await priya.getByLabel('Price').fill('41')
  await button(priya, 'Save').click()
  await priya.getByText('$41', {exact: true}).waitFor()
  await nora.getByLabel('Description').fill('Creek green, with a hood.')
  await button(nora, 'Save').click()
  await nora.getByText('Creek green, with a hood.').waitFor()
  await nora.getByText('$41', {exact: true}).waitFor()

  // Priya's list still shows the old words.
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

test('phone numbers stay required when somebody else saves another setting', async context => {
  const seed = demoWith({[`/apps/${schoolID}/users/${uidOf('theo')}/privileges/GlobalConfig`]: true})
  const {phone} = await openTown(context, {seed})
  const [head, office] = [await phone(tall), await phone(tall)]
  await openAdmin(head, 'creator@example.org', 'App settings & design')
  await openAdmin(office, 'admin@example.org', 'App settings & design')
  for (const page of [head, office]) {
    await page.getByRole('radio', {name: 'Phone numbers are optional', checked: true}).waitFor()
  }
  await head.getByText('Phone numbers are required').click()
  await head.getByLabel('App Name').fill('Maple Hollow Academy')
  await office.getByLabel('App Nickname').fill('The Hollow')
  for (const page of [head, office]) {
    await button(page, 'Save Changes').click()
    await button(page, 'Reload App').click()
    await page.getByRole('heading', {name: 'Maple Hollow Academy'}).waitFor()
  }
  for (const page of [head, office]) {
    await page.reload()
    await button(page, 'Admin').click()
    await page.getByText('App settings & design').click()
    await page.getByRole('radio', {name: 'Phone numbers are required', checked: true}).waitFor()
    const names = ['App Name', 'App Nickname'].map(name => page.getByLabel(name).inputValue())
    deepEqual(await Promise.all(names), ['Maple Hollow Academy', 'The Hollow'])
  }
})

test('a banner that was switched off stays so when somebody else changes its text', async context => {
  const {phone} = await openTown(context)
  const [head, office, parent] = [await phone(tall), await phone(tall), await phone()]
  await openAdmin(head, 'creator@example.org', 'Banner message')
  await openAdmin(office, 'admin@example.org', 'Banner message')
  await office.getByLabel('Text', {exact: true}).fill('School is closed')
  await head.getByRole('radio', {name: 'Banner message: Off'}).click()
  await button(head, 'Save').click()
  await head.getByText('The banner message has been turned off.').waitFor()
  await button(office, 'Save').click()
  await office.getByText('The banner message has been turned off.').waitFor()

  await enter(parent, 'dan@example.org')
  await parent.getByText('LUNCH').waitFor()
  equal(await parent.getByText('School is closed').count(), 0)
  await button(head, 'Go back').click()
  await head.getByText('Banner message').click()
  await head.getByRole('radio', {name: 'Banner message: On'}).click()
  await head.getByText('School is closed').waitFor()
})

test('a banner that was saved without a line an hour ago goes out only if it still holds', async context => {
  const {phone, fault} = await openTown(context)
  const [bus, office, parent] = [await phone(tall), await phone(tall), await phone()]
  await openAdmin(bus, 'creator@example.org', 'Banner message')
  await openAdmin(office, 'admin@example.org', 'Banner message')
  await bus.getByLabel('Text', {exact: true}).fill('School is closed')
  await bus.context().setOffline(true)
  await bus.clock.setFixedTime(Date.now() - 3600_000)
  await button(bus, 'Save').click()
  await bus.getByText('The banner message has been enabled.').waitFor()

  await office.getByLabel('Text', {exact: true}).fill('School is open again')
  await button(office, 'Save').click()
  await office.getByText('The banner message has been enabled.').waitFor()
  await bus.clock.setFixedTime(Date.now())
  await bus.context().setOffline(false)
  await bus.getByText('Save this now?').waitFor()

  await enter(parent, 'dan@example.org')
  await parent.getByText('School is open again').waitFor()
  await button(bus, "Don't Save").click()
  // What they had written is still there.
  await button(bus, 'Save').waitFor()
  await parent.reload()
  await parent.getByText('School is open again').waitFor()
  // Also while the access rules are still those of an earlier version.
  await fault({write: 'decidedAt'})
  await button(bus, 'Save').click()
  await bus.getByText('The banner message has been enabled.').waitFor()
  await parent.reload()
  await parent.getByText('School is closed').waitFor()
})

const openOwn = async (page: Page, part: string) => {
  await button(page, 'Menu').click()
  await page.getByText('Profile & preferences').click()
  await page.getByText(part).click()
}

test('a withdrawn right stays withdrawn, and everybody’s choice of groups stays, on the pages of all who change a member', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [head, office, priya] = [await phone(tall), await phone(tall), await phone(tall)]
  for (const [page, email] of [
    [head, 'creator@example.org'],
    [office, 'admin@example.org'],
  ] as const) {
    await enter(page, email)
    await button(page, 'Admin').click()
    await button(page, 'All members').click()
    await page.getByText('Priya Raman').click()
    await page.getByRole('checkbox', {name: 'Send notification', checked: true}).waitFor()
  }
  await enter(priya, 'priya@example.org')
  await openOwn(priya, 'My groups')

  // The groups that she may notify stand below her own.
  const toggle = async (page: Page, ...names: string[]) => {
    for (const name of names) await page.getByRole('checkbox', {name, exact: true}).first().click()
  }
  await Promise.all([
    toggle(head, 'Send notification', 'Choir'),
    toggle(office, 'Banner message', 'Running Club'),
    toggle(priya, 'Bus Route 2'),
  ])
  const isTicked = (page: Page, name: string, checked: boolean) =>
    page.getByRole('checkbox', {name, exact: true, checked}).first().waitFor()
  for (const page of [head, office]) {
    await isTicked(page, 'Send notification', false)
    await isTicked(page, 'Banner message', true)
  }
  for (const page of [head, office, priya]) {
    await isTicked(page, 'Choir', true)
    await isTicked(page, 'Running Club', false)
    await isTicked(page, 'Bus Route 2', true)
  }
  const {privileges, groups} = await read(`users/${uidOf('priya')}`)
  deepEqual([privileges, groups], [{HomeScreenBanner: true}, {choir: true, routeTwo: true}])
})

test('who changes their address in one app finds the new one in the others, as do the people there', async context => {
  const {phone} = await openTown(context)
  const [nora, tablet, coach] = [await phone(), await phone(), await phone(tall)]
  await enter(nora, 'member@example.org')
  await openOwn(nora, 'My profile')
  await nora.getByLabel('Email').fill('nora@example.org')
  await button(nora, 'Save Changes').click()
  await nora.getByText('Account details updated').waitFor()

  await enter(tablet, 'nora@example.org', 'Riverbend Rowing Club')
  await openOwn(tablet, 'My profile')
  equal(await tablet.getByLabel('Email').inputValue(), 'nora@example.org')
  await enter(coach, 'dan@example.org', 'Riverbend Rowing Club')
  await button(coach, 'Admin').click()
  await button(coach, 'All members').click()
  await coach.getByText('nora@example.org').waitFor()
})
