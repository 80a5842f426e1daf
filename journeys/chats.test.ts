import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {slowLine} from '../scripts/slowLine.ts'
import {uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

const lines = (page: Page) => page.getByRole('log').getByText(/^(One|Two|Three|Four)$/)

/** From the home screen to whom the member may write to. */
async function chooseChat(page: Page) {
  await button(page, 'Messages').click()
  await button(page, 'Write').click()
  await button(page, 'New Chat').click()
}

async function write(page: Page, text: string) {
  await page.getByLabel('Message', {exact: true}).fill(text)
  await button(page, 'Send').click()
}

test('three quick lines on a slow line reach a teacher in order, and her answer comes at once', async context => {
  const {phone, server} = await openTown(context)
  const [nora, marisol] = [await phone(), await phone()]
  const line = await slowLine(server.origin)
  context.after(line.close)
  await nora.goto(line.origin)
  await Promise.all([enter(nora, 'member@example.org'), enter(marisol, 'creator@example.org')])
  await marisol.getByText('THIS WEEK').waitFor()

  await chooseChat(nora)
  await nora.getByText('Marisol Keane').click()
  line.delay = 800
  for (const text of ['One', 'Two', 'Three']) await write(nora, text)

  // The button to the messages beats until they are read; the banner, which tells who writes, soon goes.
  await button(marisol, 'Messages').locator('svg').waitFor()
  await marisol.getByText('Nora Whitfield').click()
  await lines(marisol).nth(2).waitFor()
  deepEqual(await lines(marisol).allInnerTexts(), ['One', 'Two', 'Three'])

  await write(marisol, 'Four')
  await lines(nora).nth(3).waitFor()
  deepEqual(await lines(nora).allInnerTexts(), ['One', 'Two', 'Three', 'Four'])
})

test('two who write to each other at the same moment are in one chat', async context => {
  const {phone} = await openTown(context)
  const [theo, priya] = [await phone(), await phone()]
  await Promise.all([enter(theo, 'admin@example.org'), enter(priya, 'priya@example.org')])
  await chooseChat(theo)
  await theo.getByText('Priya Raman').click()
  await chooseChat(priya)
  await priya.getByText('Theo Lindqvist').click()

  await Promise.all([write(theo, 'One'), write(priya, 'Two')])
  for (const [page, other] of [
    [theo, 'Priya Raman'],
    [priya, 'Theo Lindqvist'],
  ] as const) {
    await lines(page).nth(1).waitFor()
    await button(page, 'Go back').last().click()
    await button(page, 'Go back').last().click()
    await page.getByText(other).waitFor()
    equal(await page.getByText(other).count(), 1)
  }
})

test('parents may write to teachers, students to nobody', async context => {
  const {phone} = await openTown(context)
  const [nora, ivy] = [await phone(), await phone()]
  await enter(nora, 'member@example.org')
  await chooseChat(nora)
  await button(nora, 'Priya Raman').waitFor()
  equal(await button(nora, 'Dan Okafor').count(), 0)

  await enter(ivy, 'ivy@example.org')
  await button(ivy, 'Messages').click()
  await button(ivy, 'Help').click()
  await button(ivy, 'Contact App Developers').waitFor()
  equal(await button(ivy, 'New Chat').count(), 0)
})

test('an answer to the school reaches who wrote, whose answer arrives also in an emptied inbox', async context => {
  const {phone} = await openTown(context)
  const [nora, theo] = [await phone(), await phone()]
  await Promise.all([enter(nora, 'member@example.org'), enter(theo, 'admin@example.org')])
  await button(nora, 'Messages').click()
  await nora.getByText('Picture day on Wednesday').click()
  await button(nora, 'Reply').click()
  await write(nora, 'One')

  await button(theo, 'Messages').click()
  await theo.getByText('Nora Whitfield (Re: Pict...').click()
  await theo.getByText('Class photos from nine.').waitFor()

  await button(nora, 'Go back').last().click()
  await button(nora, 'Delete messages').click()
  await nora.getByText('Clear all messages').click()
  await button(nora, 'Permanently Delete All').click()
  await write(theo, 'Two')
  await nora.getByText('Theo Lindqvist').click()
  await lines(nora).nth(1).waitFor()
  deepEqual(await lines(nora).allInnerTexts(), ['One', 'Two'])
})

test('a message that is answered from two phones has one chat, which keeps half a thought', async context => {
  const {phone} = await openTown(context)
  const [nora, tablet] = [await phone(), await phone()]
  for (const page of [nora, tablet]) {
    await enter(page, 'member@example.org')
    await button(page, 'Messages').click()
    await page.getByText('Picture day on Wednesday').click()
    await button(page, 'Reply').click()
  }
  await write(nora, 'One')
  await nora.getByLabel('Message', {exact: true}).fill('Half a thought')
  await button(nora, 'Go back').last().click()
  await write(tablet, 'Two')
  await nora.getByText('Two', {exact: true}).waitFor()
  await nora.getByText('Picture day on Wednesday').click()
  await lines(nora).nth(1).waitFor()
  equal(await nora.getByLabel('Message', {exact: true}).inputValue(), 'Half a thought')
})

/** The demo, where Nora and Priya have written to each other a hundred times. */
function seedWithLongChat() {
  const chat = [uidOf('nora'), uidOf('priya')].sort().join('-')
  const line = (n: number) => {
    const time = new Date(Date.now() - (100 - n) * 60_000)
    const sender = uidOf(n % 3 ? 'nora' : 'priya')
    return [time.getTime(), {message: `Line ${n}`, sender, timestamp: time.toISOString()}]
  }
  return demoWith({
    [`/apps/${schoolID}/chats/${chat}/thread`]: Object.fromEntries(Array.from({length: 100}, (_, n) => line(n))),
  })
}

test('who reads older messages keeps their place when new ones come, until they write themselves', async context => {
  const {phone} = await openTown(context, {seed: seedWithLongChat()})
  const [nora, priya] = [await phone(), await phone()]
  await Promise.all([enter(nora, 'member@example.org'), enter(priya, 'priya@example.org')])
  await button(nora, 'Messages').click()
  await nora.getByText('Priya Raman').click()
  await button(priya, 'Messages').click()
  await priya.getByText('Nora Whitfield').click()

  const isAtEnd = (expected: boolean) =>
    nora.waitForFunction(end => {
      const {scrollHeight = 0, clientHeight = 0, scrollTop = 0} = document.querySelector('[role=log]') ?? {}
      return scrollHeight > clientHeight && scrollHeight - clientHeight - scrollTop < 2 === end
    }, expected)
  await isAtEnd(true)
  await nora.getByRole('log').hover()
  await nora.mouse.wheel(0, -500)
  await isAtEnd(false)
  const older = await nora.getByText('Line 88').elementHandle()
  await older?.waitForElementState('stable')
  const place = await older?.boundingBox()

  await write(priya, 'One')
  await lines(nora).waitFor()
  deepEqual(await older?.boundingBox(), place)
  await write(nora, 'Two')
  await isAtEnd(true)
})

test('a line is heard though its writer’s phone told nobody', async context => {
  const {phone} = await openTown(context)
  const [nora, marisol] = [await phone(), await phone()]
  await Promise.all([enter(nora, 'member@example.org'), enter(marisol, 'creator@example.org')])
  await marisol.getByText('THIS WEEK').waitFor()
  await chooseChat(nora)
  await nora.getByText('Marisol Keane').click()
  await nora.route('**/post-chat-message', route => route.abort())
  await write(nora, 'One')

  await button(marisol, 'Messages').locator('svg').waitFor({timeout: 30_000})
  await marisol.getByText('Nora Whitfield').click()
  await lines(marisol).waitFor()
  equal(await nora.getByText('Not sent').count(), 0)
})
