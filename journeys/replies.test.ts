import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import {uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {sendMessage, testMessages} from './chat.ts'
import {button, demoWith, enter, openTown} from './phone.ts'

test('a reply to a notification starts a chat, which continues after the inbox was cleared', async context => {
  const {phone} = await openTown(context)
  const [nora, theo] = [await phone(), await phone()]
  await Promise.all([enter(nora, 'member@example.org'), enter(theo, 'admin@example.org')])
  await button(nora, 'Messages').click()
  await nora.getByText('Picture day on Wednesday').click()
  await button(nora, 'Reply').click()
  await sendMessage(nora, 'One')

  await button(theo, 'Messages').click()
  await theo.getByText('Nora Whitfield (Re: Pict...').click()
  await theo.getByText('Class photos from nine.').waitFor()

  await button(nora, 'Go back').last().click()
  await button(nora, 'Delete messages').click()
  await nora.getByText('Clear all messages').click()
  await button(nora, 'Permanently Delete All').click()
  await sendMessage(theo, 'Two')
  await nora.getByText('Theo Lindqvist').click()
  await testMessages(nora).nth(1).waitFor()
  deepEqual(await testMessages(nora).allInnerTexts(), ['One', 'Two'])
})

test('replying to a notification on two devices creates one chat, which keeps unsent text', async context => {
  const {phone} = await openTown(context)
  const [nora, noraTablet] = [await phone(), await phone()]
  await Promise.all(
    [nora, noraTablet].map(async page => {
      await enter(page, 'member@example.org')
      await button(page, 'Messages').click()
      await page.getByText('Picture day on Wednesday').click()
      await button(page, 'Reply').click()
    }),
  )
  await sendMessage(nora, 'One')
  await nora.getByLabel('Message', {exact: true}).fill('Half a thought')
  await button(nora, 'Go back').last().click()
  await testMessages(noraTablet).waitFor()
  await sendMessage(noraTablet, 'Two')
  await nora.getByText('Two', {exact: true}).waitFor()
  await nora.getByText('Picture day on Wednesday').click()
  await testMessages(nora).nth(1).waitFor()
  equal(await nora.getByLabel('Message', {exact: true}).inputValue(), 'Half a thought')
})

/**
 * The demo, with a chat of a hundred messages between Nora and Priya. `testMessages` finds only messages like "One",
 * and none of these.
 */
function seedWithLongChat() {
  const chat = [uidOf('nora'), uidOf('priya')].sort().join('-')
  const messageEntry = (n: number) => {
    const time = new Date(Date.now() - (100 - n) * 60_000)
    const sender = uidOf(n % 3 ? 'nora' : 'priya')
    return [time.getTime(), {message: `Line ${n}`, sender, timestamp: time.toISOString()}]
  }
  return demoWith({
    [`/apps/${schoolID}/chats/${chat}/thread`]: Object.fromEntries(
      Array.from({length: 100}, (_, n) => messageEntry(n)),
    ),
  })
}

test('while a member reads older messages, only messages that they send scroll the chat to the end', async context => {
  const {phone} = await openTown(context, {seed: seedWithLongChat()})
  const [nora, priya] = [await phone(), await phone()]
  await Promise.all([enter(nora, 'member@example.org'), enter(priya, 'priya@example.org')])
  await button(nora, 'Messages').click()
  await nora.getByText('Priya Raman').click()
  await button(priya, 'Messages').click()
  await priya.getByText('Nora Whitfield').click()

  const expectAtEnd = (expected: boolean) =>
    nora.waitForFunction(end => {
      const {scrollHeight = 0, clientHeight = 0, scrollTop = 0} = document.querySelector('[role=log]') ?? {}
      return scrollHeight > clientHeight && scrollHeight - clientHeight - scrollTop < 2 === end
    }, expected)
  await expectAtEnd(true)
  await nora.getByRole('log').hover()
  await nora.mouse.wheel(0, -500)
  await expectAtEnd(false)
  const olderMessage = await nora.getByText('Line 88').elementHandle()
  await olderMessage?.waitForElementState('stable')
  const position = await olderMessage?.boundingBox()

  await sendMessage(priya, 'One')
  await testMessages(nora).waitFor()
  deepEqual(await olderMessage?.boundingBox(), position)
  await sendMessage(nora, 'Two')
  await expectAtEnd(true)
})
