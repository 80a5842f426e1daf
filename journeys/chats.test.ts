import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import {latencyProxy} from '../scripts/latencyProxy.ts'
import {openNewChat, sendMessage, testMessages} from './chat.ts'
import {button, enter, openTown} from './phone.ts'

test('three quick messages over a slow connection arrive in order, and so does the reply', async context => {
  const {phone, server} = await openTown(context)
  const [nora, marisol] = [await phone(), await phone()]
  const proxy = await latencyProxy(server.origin)
  context.after(proxy.close)
  await nora.goto(proxy.origin)
  await Promise.all([enter(nora, 'member@example.org'), enter(marisol, 'creator@example.org')])
  await marisol.getByText('THIS WEEK').waitFor()

  await openNewChat(nora)
  await nora.getByText('Marisol Keane').click()
  proxy.delay = 800
  for (const text of ['One', 'Two', 'Three']) await sendMessage(nora, text)

  await button(marisol, 'Messages').getByLabel('New').waitFor()
  await button(marisol, 'Messages').click()
  await marisol.getByText('Nora Whitfield').last().click()
  await testMessages(marisol).nth(2).waitFor()
  deepEqual(await testMessages(marisol).allInnerTexts(), ['One', 'Two', 'Three'])

  await sendMessage(marisol, 'Four')
  await testMessages(nora).nth(3).waitFor()
  deepEqual(await testMessages(nora).allInnerTexts(), ['One', 'Two', 'Three', 'Four'])
})

test('two people who write to each other at the same moment get one chat', async context => {
  const {phone} = await openTown(context)
  const [theo, priya] = [await phone(), await phone()]
  await Promise.all([enter(theo, 'admin@example.org'), enter(priya, 'priya@example.org')])
  await openNewChat(theo)
  await theo.getByText('Priya Raman').click()
  await openNewChat(priya)
  await priya.getByText('Theo Lindqvist').click()

  await Promise.all([sendMessage(theo, 'One'), sendMessage(priya, 'Two')])
  for (const [page, other] of [
    [theo, 'Priya Raman'],
    [priya, 'Theo Lindqvist'],
  ] as const) {
    await testMessages(page).nth(1).waitFor()
    await button(page, 'Go back').last().click()
    await button(page, 'Go back').last().click()
    await page.getByText(other).waitFor()
    equal(await page.getByText(other).count(), 1)
  }
})

test('parents can start chats only with teachers, students with nobody', async context => {
  const {phone} = await openTown(context)
  const [nora, ivy] = [await phone(), await phone()]
  await enter(nora, 'member@example.org')
  await openNewChat(nora)
  await button(nora, 'Priya Raman').waitFor()
  equal(await button(nora, 'Dan Okafor').count(), 0)

  await enter(ivy, 'ivy@example.org')
  await button(ivy, 'Messages').click()
  await button(ivy, 'Help').click()
  await button(ivy, 'Contact App Developers').waitFor()
  equal(await button(ivy, 'New Chat').count(), 0)
})

test('a recipient is notified of a message even if the sender’s request for the notification failed', async context => {
  const {phone} = await openTown(context)
  const [nora, marisol] = [await phone(), await phone()]
  await Promise.all([enter(nora, 'member@example.org'), enter(marisol, 'creator@example.org')])
  await marisol.getByText('THIS WEEK').waitFor()
  await openNewChat(nora)
  await nora.getByText('Marisol Keane').click()
  await nora.route('**/post-chat-message', route => route.abort())
  await sendMessage(nora, 'One')

  await button(marisol, 'Messages').getByLabel('New').waitFor({timeout: 30_000})
  await button(marisol, 'Messages').click()
  await marisol.getByText('Nora Whitfield').last().click()
  await testMessages(marisol).waitFor()
  equal(await nora.getByText('Not sent').count(), 0)
})
