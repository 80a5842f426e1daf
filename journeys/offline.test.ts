import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('a start without the internet says so, and goes on by itself when it is back', async context => {
  const {ownPhone} = await openTown(context)
  const page = await ownPhone()
  await enter(page, 'member@example.org')
  await page.getByText('THIS WEEK').waitFor()

  // The program is there, as on a phone; what it asks of the backend is not.
  let isOnline = false
  await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', {get: () => false}))
  await page.routeWebSocket(/\.ws/, socket => void (isOnline ? socket.connectToServer() : socket.close()))
  await page.reload()
  await page.getByText("It looks like you're not connected to the internet.").waitFor()

  isOnline = true
  await page.getByText('THIS WEEK').waitFor()
})

test('a start whose own code can’t be fetched says so, and goes on when it is tried again', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByText('THIS WEEK').waitFor()

  await page.route(/startUp/, code => code.abort())
  await page.reload()
  await page.getByText("That didn't load").waitFor()

  await page.unroute(/startUp/)
  await page.getByRole('button', {name: 'Try again'}).click()
  await page.getByText('THIS WEEK').waitFor()
})

test('a screen that can’t be fetched says so over the one before, and comes when it is tried again', async context => {
  const {phone} = await openTown(context)
  const page = await phone()

  await page.route(/VantiloLogin/, code => code.abort())
  await page.getByText('Log into your account.').click()
  await page.getByText("That didn't load").waitFor()
  await page.getByText('join an app').waitFor()

  await page.unroute(/VantiloLogin/)
  await page.getByRole('button', {name: 'Try again'}).click()
  await page.getByLabel('Email Address').waitFor()
})

test('a screen whose code a newer version has replaced is there after the program has started anew', async context => {
  const {phone, server} = await openTown(context)
  const page = await phone()

  // The published page names other files than the one that is open.
  await page.route(/VantiloLogin/, code => code.abort())
  await page.route(`${server.origin}/`, async published => {
    if (published.request().resourceType() === 'document') return published.continue()
    const reply = await published.fetch()
    return published.fulfill({response: reply, body: (await reply.text()).replaceAll('/index-', '/newer-')})
  })
  await page.getByText('Log into your account.').click()
  await page.getByText("That didn't load").waitFor()

  const started = page.waitForEvent('load')
  await page.getByRole('button', {name: 'Try again'}).click()
  await started
  await page.unroute(/VantiloLogin/)
  await page.getByText('Log into your account.').click()
  await page.getByLabel('Email Address').waitFor()
})
