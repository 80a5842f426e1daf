import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('starting offline shows a message, and continues by itself once the connection is back', async context => {
  const {ownPhone} = await openTown(context)
  const page = await ownPhone()
  await enter(page, 'member@example.org')
  await page.getByText('THIS WEEK').waitFor()

  // The app's code loads as on a phone, but the backend can't be reached.
  let isOnline = false
  await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', {get: () => false}))
  await page.routeWebSocket(/\.ws/, socket => void (isOnline ? socket.connectToServer() : socket.close()))
  await page.reload()
  await page.getByText("It looks like you're not connected to the internet.").waitFor()

  isOnline = true
  await page.getByText('THIS WEEK').waitFor()
})

test('if the start-up code can’t be loaded, an error is shown and trying again works', async context => {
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

test('if the code of a screen can’t be loaded, an error is shown over the previous screen and trying again works', async context => {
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

test('if a newer version has replaced a screen’s code, trying again reloads the app', async context => {
  const {phone, server} = await openTown(context)
  const page = await phone()

  // The published page refers to newer files than the open page.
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
