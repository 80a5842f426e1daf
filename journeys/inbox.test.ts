import {equal, ok} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {openNewChat, sendMessage} from './chat.ts'
import {button, demoWith, enter, openTown, touchTwice} from './phone.ts'

async function notifyAll(page: Page, title: string) {
  await button(page, 'Admin').click()
  await button(page, 'Send notification').click()
  await page.getByLabel('Message title').fill(title)
  await button(page, 'Send').click()
}

test('messages that were read on one device aren’t marked as new on another', async context => {
  const {phone} = await openTown(context)
  const [theo, theoLaptop, nora] = [await phone(), await phone({width: 1280, height: 800}), await phone()]
  await Promise.all([enter(theo, 'admin@example.org'), enter(nora, 'member@example.org')])
  await openNewChat(theo)
  await theo.getByText('Nora Whitfield').click()
  await sendMessage(theo, 'Can Ivy come at nine?')
  await button(nora, 'Messages').click()
  await nora.getByText('Theo Lindqvist').click()
  await sendMessage(nora, 'Yes, gladly')
  await theo.getByRole('log').getByText('Yes, gladly').waitFor()

  await enter(theoLaptop, 'admin@example.org')
  await button(theoLaptop, 'Messages').click()
  await theoLaptop.getByText('Yes, gladly').waitFor()
  await theoLaptop.getByRole('img', {name: 'New'}).waitFor({state: 'detached'})
})

test('an inbox in a hidden tab doesn’t mark new messages as read', async context => {
  const {phone} = await openTown(context)
  const [noraLaptop, theo, nora] = [await phone(), await phone(), await phone()]
  await enter(noraLaptop, 'member@example.org')
  await button(noraLaptop, 'Messages').click()
  await noraLaptop.getByText('Picture day').filter({visible: true}).first().waitFor()
  await noraLaptop.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', {get: () => 'hidden'})
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await enter(theo, 'admin@example.org')
  await notifyAll(theo, 'Please pick up your child')
  await noraLaptop.getByText('Please pick up your child').filter({visible: true}).first().waitFor()

  await enter(nora, 'member@example.org')
  await button(nora, 'Messages').getByLabel('New').waitFor()
})

test('quick taps on Delete remove neither the next message nor one that has just arrived', async context => {
  const {phone} = await openTown(context)
  const [nora, theo] = [await phone(), await phone()]
  await Promise.all([enter(nora, 'member@example.org'), enter(theo, 'admin@example.org')])
  await button(nora, 'Messages').click()
  await button(nora, 'Delete messages').click()
  // The second touch hits the next row, which has moved to the same position.
  await touchTwice(button(nora, 'Delete Priya Raman'))
  await button(nora, 'Delete Picture day on Wednesday').waitFor()

  // Simulates a tap that was meant for the first message, but hits a new one that has just taken its place.
  const tapped = nora.evaluate(
    () =>
      new Promise<void>(resolve => {
        new MutationObserver((_, observer) => {
          const newMessage = document.querySelector<HTMLElement>('[aria-label="Delete School closes at noon"]')
          if (!newMessage) return
          observer.disconnect()
          newMessage.click()
          resolve()
        }).observe(document.body, {childList: true, subtree: true})
      }),
  )
  await notifyAll(theo, 'School closes at noon')
  await tapped
  await nora.reload()
  await button(nora, 'Messages').click()
  for (const title of ['School closes at noon', 'Picture day on Wednesday']) {
    await nora.getByText(title, {exact: true}).last().waitFor()
  }
  equal(await nora.getByText('Priya Raman').count(), 0)
})

test('the app starts without loading years of messages', async context => {
  const entry = (n: number) => ({title: `Week ${n}`, body: 'What to bring. '.repeat(6), chat: `chat${n}`})
  const all = Object.fromEntries(Array.from({length: 2000}, (_, n) => [`-N${String(n).padStart(18, '0')}`, entry(n)]))
  const {phone} = await openTown(context, {
    seed: demoWith({[`/apps/${schoolID}/users/${uidOf('nora')}/notifications/all`]: all}),
  })
  const nora = await phone()
  let size = 0
  nora.on('websocket', socket =>
    socket.on('framereceived', ({payload}) => {
      size += payload.length
    }),
  )
  await enter(nora, 'member@example.org')
  await nora.getByText('LUNCH').waitFor()
  await nora.reload()
  await nora.getByText('LUNCH').waitFor()
  ok(size < 100_000, `It read ${size} characters.`)
})
