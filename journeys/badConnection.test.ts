import {deepEqual, equal, match} from 'node:assert/strict'
import {test} from 'node:test'
import {setTimeout as wait} from 'node:timers/promises'
import type {Page} from 'playwright-core'
import {button, demoWith, enter, openTown, tallWindow, until} from './phone.ts'

/** If the server sends nothing for this time, in ms, the open screen has loaded everything. */
const quietTime = 400

test('a screen loads over a new connection if the old one is dead but was never closed', async context => {
  const {ownPhone} = await openTown(context)
  // No other test reuses the page of `ownPhone`, so its connection may be intercepted.
  const nora = await ownPhone()
  // Simulates a phone that leaves a tunnel: messages over the old connections get lost, and new connections work.
  let [socketCount, deadSocketCount, lastMessageAt] = [0, 0, Date.now()]
  await nora.routeWebSocket(/\.ws/, client => {
    const socketNumber = ++socketCount
    const isAlive = () => socketNumber > deadSocketCount
    const backend = client.connectToServer()
    client.onMessage(message => void (isAlive() && backend.send(message)))
    backend.onMessage(message => {
      lastMessageAt = Date.now()
      if (isAlive()) client.send(message)
    })
  })
  await nora.reload()
  await enter(nora, 'member@example.org')
  await nora.getByText('THIS WEEK').click()
  await nora
    .getByText(/This week/i)
    .last()
    .waitFor()
  await button(nora, 'Go back').last().click()
  await until(async () => Date.now() - lastMessageAt > quietTime)

  deadSocketCount = socketCount
  await nora.getByText('LUNCH', {exact: true}).click()
  await nora.getByLabel('Loading').last().waitFor()
  await nora.getByLabel('Loading').last().waitFor({state: 'detached', timeout: 60_000})
  await nora
    .getByText(/soup|pasta|rice|pizza/i)
    .filter({visible: true})
    .first()
    .waitFor()
})

test('the app doesn’t reconnect while a large screen is loading slowly', async context => {
  const screen = '/apps/MapleHollowSchool/content/allPortals/content/thisWeek'
  const {ownPhone} = await openTown(context, {seed: demoWith({[`${screen}/unusedText`]: 'x'.repeat(400_000)})})
  const nora = await ownPhone()
  let [connections, charactersPerMS, lastMessageAt] = [0, Number.POSITIVE_INFINITY, Date.now()]
  await nora.routeWebSocket(/\.ws/, client => {
    connections++
    const backend = client.connectToServer()
    let queue = Promise.resolve()
    backend.onMessage(message => {
      lastMessageAt = Date.now()
      queue = queue.then(() => wait(message.length / charactersPerMS)).then(() => client.send(message))
    })
  })
  await nora.reload()
  await enter(nora, 'member@example.org')
  await nora.getByRole('button', {name: 'This Week'}).waitFor()
  await until(async () => Date.now() - lastMessageAt > quietTime)

  const before = connections
  charactersPerMS = 30
  await nora.getByRole('button', {name: 'This Week'}).click()
  await nora.getByText('Good to know').waitFor({timeout: 60_000})
  equal(connections, before)
})

test('users who save over a slow connection aren’t told that they’re offline', async context => {
  const {ownPhone} = await openTown(context)
  const theo = await ownPhone()
  let [delay, delayedMessages] = [0, 0]
  await theo.routeWebSocket(/\.ws/, client => {
    const backend = client.connectToServer()
    backend.onMessage(async message => {
      if (delay) await wait(delay)
      client.send(message)
      if (delay) delayedMessages++
    })
  })
  await theo.reload()
  await enter(theo, 'admin@example.org')
  await button(theo, 'Admin').click()
  await theo.getByText('Banner message').click()
  await theo.getByLabel('Text', {exact: true}).fill('School is closed')
  // The app tells users that they're offline after five seconds, or after 7.5 seconds if it is still connected. The
  // response arrives in between.
  delay = 6500
  await button(theo, 'Save').click()
  await until(async () => delayedMessages > 0)
  equal(await theo.getByText("You're offline").count(), 0)
})

test('offline, users are told correctly what will be sent later and what they have to send again', async context => {
  const {phone, sent} = await openTown(context)
  const [theo, marisol, nora] = [await phone(), await phone(), await phone(tallWindow)]
  /** Checks the text of the alert, closes it and ends the offline mode. */
  const confirmAndReconnect = async (page: Page, text: RegExp) => {
    const alert = page.getByRole('alertdialog')
    await alert.waitFor()
    match(await alert.innerText(), text)
    await button(page, 'OK').click()
    await page.context().setOffline(false)
  }
  await Promise.all([
    enter(theo, 'admin@example.org'),
    enter(marisol, 'creator@example.org'),
    enter(nora, 'member@example.org'),
  ])
  await button(theo, 'Admin').click()
  await button(theo, 'Send notification').click()
  await theo.getByLabel('Message title').fill('School is closed today')
  await theo.getByRole('checkbox', {name: 'Email'}).click()
  await theo.context().setOffline(true)
  await button(theo, 'Send').click()
  await confirmAndReconnect(theo, /nothing was sent/)
  deepEqual(await sent('email'), [])

  await marisol.getByRole('button', {name: 'This Week'}).click()
  await button(marisol, 'Edit the content').click()
  await marisol.getByText('✍️ Edit').click()
  await marisol.getByLabel('Text', {exact: true}).nth(1).fill('Kick-off is at three')
  await marisol.context().setOffline(true)
  await button(marisol, 'Done with this text').click()
  await button(marisol, 'Done editing').click()
  await marisol.getByText('💾 Save').click()
  await confirmAndReconnect(marisol, /as soon as the connection is back/)

  await until(async () => {
    await nora.getByRole('button', {name: 'This Week'}).click()
    await nora.getByText('Good to know').waitFor()
    const hasArrived = await nora.getByText('Kick-off is at three').isVisible()
    if (!hasArrived) await nora.goBack()
    return hasArrived
  })
})
