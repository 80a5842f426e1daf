import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

const firstTiles = (page: Page) => page.getByText(/^(THIS WEEK|SCHOOL BOARD|CALENDAR|LUNCH)$/).allInnerTexts()

/** Position of a tile, once it has stopped moving. */
async function middleOf(page: Page, tile: string) {
  const caption = await page.getByText(tile, {exact: true}).elementHandle()
  await caption?.waitForElementState('stable')
  const box = await caption?.boundingBox()
  if (!box) throw new Error(`${tile} is nowhere.`)
  return {x: box.x + box.width / 2, y: box.y - 2 * box.height}
}

async function dragWithMouse(page: Page, tile: string, to: string) {
  const [start, end] = [await middleOf(page, tile), await middleOf(page, to)]
  await page.mouse.move(start.x, start.y)
  await page.mouse.down()
  await page.mouse.move(end.x, end.y, {steps: 10})
  await page.mouse.up()
}

async function dragWithFinger(page: Page, tile: string, to: string) {
  const [start, end] = [await middleOf(page, tile), await middleOf(page, to)]
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: (typeof start)[]) =>
    finger.send('Input.dispatchTouchEvent', {type, touchPoints})
  await touch('touchStart', start)
  // The tile grows once it is held. Moving the finger earlier would scroll the page.
  await page.locator('[style*="scale(1.2)"]', {hasText: tile}).waitFor()
  await touch('touchMove', {x: (start.x + end.x) / 2, y: (start.y + end.y) / 2})
  await touch('touchMove', end)
  await touch('touchEnd')
}

test('tiles can be arranged with a mouse and by touch, and keep their order on other devices', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByText('LUNCH').waitFor()
  deepEqual(await firstTiles(page), ['THIS WEEK', 'SCHOOL BOARD', 'CALENDAR', 'LUNCH'])

  await page.getByRole('button', {name: 'Customize'}).click()
  await page.getByRole('button', {name: 'Remove This Week'}).waitFor()
  await dragWithMouse(page, 'THIS WEEK', 'LUNCH')
  await dragWithFinger(page, 'CALENDAR', 'SCHOOL BOARD')
  await page.getByRole('button', {name: 'Done'}).click()
  const arranged = ['CALENDAR', 'SCHOOL BOARD', 'LUNCH', 'THIS WEEK']
  deepEqual(await firstTiles(page), arranged)

  await page.reload()
  await page.getByText('LUNCH').waitFor()
  deepEqual(await firstTiles(page), arranged)

  const other = await phone({width: 390, height: 844})
  await enter(other, 'member@example.org')
  await other.getByText('LUNCH').waitFor()
  deepEqual(await firstTiles(other), arranged)
})

test('opening the home screen that serves as everybody’s default doesn’t change the others', async context => {
  const follow = {trackOneHomeScreenForAllDefaults: true, userToTrack: uidOf('marisol')}
  const seed = demoWith({[`/apps/${schoolID}/content/globalConfig/defaultPortalsConfig`]: follow})
  const {phone} = await openTown(context, {seed})
  const [creator, parent] = [await phone(), await phone()]
  await enter(creator, 'creator@example.org')
  await creator.getByText('TEACHERS’ ROOM').waitFor()
  await creator.getByRole('button', {name: 'Customize'}).waitFor()

  await enter(parent, 'dan@example.org')
  await parent.getByText('BUSES').waitFor()
})

test('on a phone in landscape, text keeps its size, the page scrolls and tiles can still be dragged', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  const heightOf = async (text: string) => (await page.getByText(text).boundingBox())?.height
  await page.getByText('LUNCH').waitFor()
  const before = await heightOf('LUNCH')

  await page.setViewportSize({width: 760, height: 400})
  equal(await heightOf('LUNCH'), before)
  await page.getByRole('button', {name: 'Customize'}).click()
  await page.getByRole('button', {name: 'Remove This Week'}).waitFor()
  await dragWithMouse(page, 'THIS WEEK', 'LUNCH')
  await page.getByRole('button', {name: 'Done'}).click()
  deepEqual(await firstTiles(page), ['SCHOOL BOARD', 'CALENDAR', 'LUNCH', 'THIS WEEK'])
  // The content below the window can be reached with the mouse wheel.
  await page.mouse.move(380, 200)
  await page.mouse.wheel(0, 1000)
  await page.waitForFunction(() => document.documentElement.scrollTop > 0)
})

test('a screen that was removed from the home screen can be added again', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')

  await page.getByRole('button', {name: 'Customize'}).click()
  await page.getByRole('button', {name: 'Remove This Week'}).click()
  await page.getByText('THIS WEEK').waitFor({state: 'detached'})
  await page.getByText('Add to Your Home Screen').click()
  await page.getByRole('button', {name: 'This Week'}).click()
  await page.getByText('Added This Week!').waitFor()
  // A click outside the sheet closes it.
  await page.mouse.click(200, 40)
  await page.getByRole('button', {name: 'Done'}).click()
  await page.getByText('THIS WEEK').waitFor()
})

test('closing the banner reveals the search, which also finds and adds other screens', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')

  await page.getByText('Harvest Fair this Saturday').waitFor()
  await page.getByRole('button', {name: 'Close'}).click()
  // The search shows its results from the first page on, even if another page was open.
  const isInView = async () => (await middleOf(page, 'THIS WEEK')).x > 0
  await page.getByText('THIS WEEK').hover()
  await page.mouse.wheel(0, 100)
  await until(async () => !(await isInView()))
  await button(page, 'Page 1').click()
  await until(isInView)
  await button(page, 'Page 2').click()
  await until(async () => !(await isInView()))
  await page.getByPlaceholder('Search').fill('s')
  equal(await isInView(), true)

  await page.getByPlaceholder('Search').fill('website')
  await page.getByRole('button', {name: 'Add Our Website'}).click()
  await page.getByText('Added Our Website to your home screen!').waitFor()
  await page.getByRole('button', {name: 'OK'}).press('Enter')
  await page.getByRole('button', {name: 'Add Our Website'}).waitFor({state: 'detached'})
  await page.getByText('OUR WEBSITE').waitFor()
})

test('a creator without privileges changes only her own home screen, not the default of the others', async context => {
  const followed = {trackOneHomeScreenForAllDefaults: true, userToTrack: uidOf('marisol')}
  // Every app is set up like this when its creator signs up.
  const seed = demoWith({'/apps/MapleHollowSchool/content/globalConfig/defaultPortalsConfig': followed})
  const {phone} = await openTown(context, {seed})
  const [office, marisol, dan] = [await phone(), await phone(), await phone()]
  await enter(office, 'admin@example.org')
  await button(office, 'Admin').click()
  await button(office, 'All members').click()
  await office.getByText('Marisol Keane').click()
  await office.getByRole('checkbox', {name: 'All superpowers'}).click()
  await office.getByRole('checkbox', {name: 'All superpowers', checked: false}).waitFor()

  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Customize').click()
  await button(marisol, 'Remove Lunch').click()
  await button(marisol, 'Done').click()
  await marisol.getByText('LUNCH').waitFor({state: 'detached'})
  // The reload shows that the change was stored.
  await marisol.reload()
  await marisol.getByText('SCHOOL BOARD').waitFor()
  await marisol.getByText('LUNCH').waitFor({state: 'detached'})

  await enter(dan, 'dan@example.org')
  await dan.getByText('REPORT AN ABSENCE').waitFor()
  await dan.getByText('LUNCH').waitFor()
})

test('a new screen can be added to home screens that were already open', async context => {
  const {phone} = await openTown(context)
  const [maker, member] = [await phone(), await phone()]
  await enter(member, 'member@example.org')
  await button(member, 'Customize').click()

  await enter(maker, 'admin@example.org')
  await maker.getByText('NEW SCREEN').click()
  await button(maker, 'Link Web Page').click()
  await maker.getByLabel('Title').fill('Weather')
  await button(maker, 'Create').click()
  await maker.getByText('The new screen has been created').waitFor()

  await button(member, 'Add to Your Home Screen').click()
  await member.getByText('Weather', {exact: true}).click()
  await member.getByText('Added Weather!').waitFor()
  await member.keyboard.press('Escape')
  await button(member, 'Done').click()
  await member.getByText('WEATHER').waitFor()
})

test('tiles are round on a desktop, also on a high one', async context => {
  const {phone} = await openTown(context)
  for (const height of [800, 1300]) {
    const page = await phone({width: 1400, height})
    await enter(page, 'member@example.org')
    const circle = await button(page, 'THIS WEEK').locator('> div').first().boundingBox()
    equal(Math.round(circle?.width ?? 0), Math.round(circle?.height ?? 1))
  }
})
