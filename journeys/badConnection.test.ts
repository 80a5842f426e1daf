import {deepEqual, equal, match} from 'node:assert/strict'
import {test} from 'node:test'
import {setTimeout as wait} from 'node:timers/promises'
import type {Page} from 'playwright-core'
import {button, demoWith, enter, openTown, until} from './phone.ts'

test('a dead connection that is still open doesn’t keep a screen from loading once there is reception', async context => {
  const {ownPhone} = await openTown(context)
  const page = await ownPhone()
  // Simulates a phone that leaves a tunnel: the old connection is dead but was never closed, and new ones work.
  let [dead, lastMessageAt] = [0, Date.now()]
  const sockets = new Set<number>()
  await page.routeWebSocket(/\.ws/, client => {
    const number = sockets.size + 1
    sockets.add(number)
    const backend = client.connectToServer()
    client.onMessage(message => void (number > dead && backend.send(message)))
    backend.onMessage(message => {
      lastMessageAt = Date.now()
      if (number > dead) client.send(message)
    })
  })
  await page.reload()
  await enter(page, 'member@example.org')
  await page.getByText('THIS WEEK').click()
  await page
    .getByText(/This week/i)
    .last()
    .waitFor()
  await button(page, 'Go back').last().click()
  await until(async () => Date.now() - lastMessageAt > 400)

  dead = sockets.size
  await page.getByText('LUNCH', {exact: true}).click()
  await page.getByLabel('Loading').last().waitFor()
  await page.getByLabel('Loading').last().waitFor({state: 'detached', timeout: 60_000})
  await page
    .getByText(/soup|pasta|rice|pizza/i)
    .filter({visible: true})
    .first()
    .waitFor()
})

test('a long list that loads slowly is loaded over the existing connection', async context => {
  const screen = '/apps/MapleHollowSchool/content/allPortals/content/thisWeek'
  const {ownPhone} = await openTown(context, {seed: demoWith({[`${screen}/older`]: 'x'.repeat(400_000)})})
  const page = await ownPhone()
  let [connections, charactersPerMS, lastMessageAt] = [0, Number.POSITIVE_INFINITY, Date.now()]
  await page.routeWebSocket(/\.ws/, client => {
    connections++
    const backend = client.connectToServer()
    let queue = Promise.resolve()
    backend.onMessage(message => {
      lastMessageAt = Date.now()
      queue = queue.then(() => wait(message.length / charactersPerMS)).then(() => client.send(message))
    })
  })
  await page.reload()
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'This Week'}).waitFor()
  await until(async () => Date.now() - lastMessageAt > 400)

  const before = connections
  charactersPerMS = 30
  await page.getByRole('button', {name: 'This Week'}).click()
  await page.getByText('Good to know').waitFor({timeout: 60_000})
  equal(connections, before)
})

test('saving over a slow connection doesn’t show that the user is offline', async context => {
  const {ownPhone} = await openTown(context)
  const page = await ownPhone()
  let [delay, late] = [0, 0]
  await page.routeWebSocket(/\.ws/, client => {
    const backend = client.connectToServer()
    backend.onMessage(async message => {
      if (delay) await wait(delay)
      client.send(message)
      if (delay) late++
    })
  })
  await page.reload()
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').click()
  await page.getByText('Banner message').click()
  await page.getByLabel('Text', {exact: true}).fill('School is closed')
  delay = 6500
  await button(page, 'Save').click()
  await until(async () => late > 0)
  equal(await page.getByText("You're offline").count(), 0)
})

test('offline, users are told correctly what will be sent later and what they have to send again', async context => {
  const {phone, sent} = await openTown(context)
  const [office, admin, member] = [await phone(), await phone(), await phone({width: 400, height: 3000})]
  const read = async (page: Page, text: RegExp) => {
    const alert = page.getByRole('alertdialog')
    await alert.waitFor()
    match(await alert.innerText(), text)
    await button(page, 'OK').click()
    await page.context().setOffline(false)
  }
  await Promise.all([
    enter(office, 'admin@example.org'),
    enter(admin, 'creator@example.org'),
    enter(member, 'member@example.org'),
  ])
  await button(office, 'Admin').click()
  await button(office, 'Send notification').click()
  await office.getByLabel('Message title').fill('School is closed today')
  await office.getByRole('checkbox', {name: 'Email'}).click()
  await office.context().setOffline(true)
  await button(office, 'Send').click()
  await read(office, /nothing was sent/)
  deepEqual(await sent('email'), [])

  await admin.getByRole('button', {name: 'This Week'}).click()
  await button(admin, 'Edit the content').click()
  await admin.getByText('✍️ Edit').click()
  await admin.getByLabel('Text', {exact: true}).nth(1).fill('Kick-off is at three')
  await admin.context().setOffline(true)
  await button(admin, 'Done with this text').click()
  await button(admin, 'Done editing').click()
  await admin.getByText('💾 Save').click()
  await read(admin, /as soon as the connection is back/)

  await until(async () => {
    await member.getByRole('button', {name: 'This Week'}).click()
    await member.getByText('Good to know').waitFor()
    const hasCome = await member.getByText('Kick-off is at three').isVisible()
    if (!hasCome) await member.goBack()
    return hasCome
  })
})
