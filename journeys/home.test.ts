import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

const firstTiles = (page: Page) => page.getByText(/^(THIS WEEK|SCHOOL BOARD|CALENDAR|LUNCH)$/).allInnerTexts()

/** Waits until a tile has stopped moving, and returns the position of its middle. */
async function middleOf(page: Page, tile: string) {
  const caption = await page.getByText(tile, {exact: true}).elementHandle()
  await caption?.waitForElementState('stable')
  const box = await caption?.boundingBox()
  if (!box) throw new Error(`${tile} is nowhere.`)
  // `box` is the caption below the tile.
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
  // The tile grows as soon as it is held. Moving the finger earlier would scroll the page.
  await page.locator('[style*="scale(1.2)"]', {hasText: tile}).waitFor()
  await touch('touchMove', {x: (start.x + end.x) / 2, y: (start.y + end.y) / 2})
  await touch('touchMove', end)
  await touch('touchEnd')
}

test('tiles can be arranged with a mouse and by touch, and keep their order on other devices', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByText('LUNCH').waitFor()
  deepEqual(await firstTiles(nora), ['THIS WEEK', 'SCHOOL BOARD', 'CALENDAR', 'LUNCH'])

  await nora.getByRole('button', {name: 'Customize'}).click()
  await nora.getByRole('button', {name: 'Remove This Week'}).waitFor()
  await dragWithMouse(nora, 'THIS WEEK', 'LUNCH')
  await dragWithFinger(nora, 'CALENDAR', 'SCHOOL BOARD')
  await nora.getByRole('button', {name: 'Done'}).click()
  const newOrder = ['CALENDAR', 'SCHOOL BOARD', 'LUNCH', 'THIS WEEK']
  deepEqual(await firstTiles(nora), newOrder)

  await nora.reload()
  await nora.getByText('LUNCH').waitFor()
  deepEqual(await firstTiles(nora), newOrder)

  const noraOtherPhone = await phone({width: 390, height: 844})
  await enter(noraOtherPhone, 'member@example.org')
  await noraOtherPhone.getByText('LUNCH').waitFor()
  deepEqual(await firstTiles(noraOtherPhone), newOrder)
})

/**
 * A setting that new apps have, but not the demo school: when the creator rearranges her home screen, it becomes the
 * default for all members.
 */
const creatorSetsDefaults = {
  [`/apps/${schoolID}/content/globalConfig/defaultPortalsConfig`]: {
    trackOneHomeScreenForAllDefaults: true,
    userToTrack: uidOf('marisol'),
  },
}

test('a creator who only opens her home screen doesn’t make it the default for all members', async context => {
  const seed = demoWith(creatorSetsDefaults)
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
  const nora = await phone()
  await enter(nora, 'member@example.org')
  const heightOf = async (text: string) => (await nora.getByText(text).boundingBox())?.height
  await nora.getByText('LUNCH').waitFor()
  const before = await heightOf('LUNCH')

  await nora.setViewportSize({width: 760, height: 400})
  equal(await heightOf('LUNCH'), before)
  await nora.getByRole('button', {name: 'Customize'}).click()
  await nora.getByRole('button', {name: 'Remove This Week'}).waitFor()
  await dragWithMouse(nora, 'THIS WEEK', 'LUNCH')
  await nora.getByRole('button', {name: 'Done'}).click()
  deepEqual(await firstTiles(nora), ['SCHOOL BOARD', 'CALENDAR', 'LUNCH', 'THIS WEEK'])
  // The content below the window can be reached with the mouse wheel.
  await nora.mouse.move(380, 200)
  await nora.mouse.wheel(0, 1000)
  await nora.waitForFunction(() => document.documentElement.scrollTop > 0)
})

test('a screen that was removed from the home screen can be added again', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')

  await nora.getByRole('button', {name: 'Customize'}).click()
  await nora.getByRole('button', {name: 'Remove This Week'}).click()
  await nora.getByText('THIS WEEK').waitFor({state: 'detached'})
  await nora.getByText('Add to Your Home Screen').click()
  await nora.getByRole('button', {name: 'This Week'}).click()
  await nora.getByText('Added This Week!').waitFor()
  // A click outside the sheet closes it.
  await nora.mouse.click(200, 40)
  await nora.getByRole('button', {name: 'Done'}).click()
  await nora.getByText('THIS WEEK').waitFor()
})

test('closing the banner reveals the search, which also finds and adds other screens', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')

  await nora.getByText('Harvest Fair this Saturday').waitFor()
  await nora.getByRole('button', {name: 'Close'}).click()
  // The mouse wheel and the buttons "Page 1" and "Page 2" turn the pages of tiles.
  const isInView = async () => (await middleOf(nora, 'THIS WEEK')).x > 0
  await nora.getByText('THIS WEEK').hover()
  await nora.mouse.wheel(0, 100)
  await until(async () => !(await isInView()))
  await button(nora, 'Page 1').click()
  await until(isInView)
  await button(nora, 'Page 2').click()
  await until(async () => !(await isInView()))
  // A search returns to the first page, where its results begin.
  await nora.getByPlaceholder('Search').fill('s')
  equal(await isInView(), true)

  await nora.getByPlaceholder('Search').fill('website')
  await nora.getByRole('button', {name: 'Add Our Website'}).click()
  await nora.getByText('Added Our Website to your home screen!').waitFor()
  await nora.getByRole('button', {name: 'OK'}).press('Enter')
  await nora.getByRole('button', {name: 'Add Our Website'}).waitFor({state: 'detached'})
  await nora.getByText('OUR WEBSITE').waitFor()
})

test('a creator without privileges changes only her own home screen, not everybody’s default', async context => {
  const seed = demoWith(creatorSetsDefaults)
  const {phone} = await openTown(context, {seed})
  const [theo, marisol, dan] = [await phone(), await phone(), await phone()]
  await enter(theo, 'admin@example.org')
  await button(theo, 'Admin').click()
  await button(theo, 'All members').click()
  await theo.getByText('Marisol Keane').click()
  await theo.getByRole('checkbox', {name: 'All superpowers'}).click()
  await theo.getByRole('checkbox', {name: 'All superpowers', checked: false}).waitFor()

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
  const [admin, member] = [await phone(), await phone()]
  await enter(member, 'member@example.org')
  await button(member, 'Customize').click()

  await enter(admin, 'admin@example.org')
  await admin.getByText('NEW SCREEN').click()
  await button(admin, 'Link Web Page').click()
  await admin.getByLabel('Title').fill('Weather')
  await button(admin, 'Create').click()
  await admin.getByText('The new screen has been created').waitFor()

  await button(member, 'Add to Your Home Screen').click()
  await member.getByText('Weather', {exact: true}).click()
  await member.getByText('Added Weather!').waitFor()
  await member.keyboard.press('Escape')
  await button(member, 'Done').click()
  await member.getByText('WEATHER').waitFor()
})

test('tiles are round on a desktop, also in a tall window', async context => {
  const {phone} = await openTown(context)
  for (const height of [800, 1300]) {
    const nora = await phone({width: 1400, height})
    await enter(nora, 'member@example.org')
    const circle = await button(nora, 'THIS WEEK').locator('> div').first().boundingBox()
    equal(Math.round(circle?.width ?? 0), Math.round(circle?.height ?? 1))
  }
})
