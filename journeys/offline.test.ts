import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('starting offline shows a message, and continues by itself once the connection is back', async context => {
  // `ownPhone` opens a page that no other test reuses, since this test changes its scripts and sockets.
  const {ownPhone} = await openTown(context)
  const nora = await ownPhone()
  await enter(nora, 'member@example.org')
  await nora.getByText('THIS WEEK').waitFor()

  // The app's code loads as on a phone, but the backend can't be reached.
  let isOnline = false
  await nora.addInitScript(() => Object.defineProperty(navigator, 'onLine', {get: () => false}))
  await nora.routeWebSocket(/\.ws/, socket => void (isOnline ? socket.connectToServer() : socket.close()))
  await nora.reload()
  await nora.getByText("It looks like you're not connected to the internet.").waitFor()

  isOnline = true
  await nora.getByText('THIS WEEK').waitFor()
})

test('if the start-up code can’t be loaded, an error is shown and trying again works', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByText('THIS WEEK').waitFor()

  await nora.route(/startUp/, code => code.abort())
  await nora.reload()
  await nora.getByText("That didn't load").waitFor()

  await nora.unroute(/startUp/)
  await nora.getByRole('button', {name: 'Try again'}).click()
  await nora.getByText('THIS WEEK').waitFor()
})

test('if the code of a screen can’t be loaded, an error is shown over the previous screen and trying again works', async context => {
  const {phone} = await openTown(context)
  const visitor = await phone()

  await visitor.route(/VantiloLogin/, code => code.abort())
  await visitor.getByText('Log into your account.').click()
  await visitor.getByText("That didn't load").waitFor()
  await visitor.getByText('join an app').waitFor()

  await visitor.unroute(/VantiloLogin/)
  await visitor.getByRole('button', {name: 'Try again'}).click()
  await visitor.getByLabel('Email Address').waitFor()
})

test('canceling a screen whose code can’t be loaded doesn’t close the screen that the user has opened since', async context => {
  const {phone} = await openTown(context)
  const visitor = await phone()
  let fail = () => {}
  const failed = new Promise<void>(resolve => (fail = resolve))
  await visitor.route(/VantiloLogin/, async code => {
    await failed
    await code.abort()
  })
  const request = visitor.waitForRequest(/VantiloLogin/)
  await visitor.getByText('Log into your account.').click()
  await request
  await visitor.goBack()
  await visitor.getByText('join an app').click()
  await visitor.getByText('Select your community').waitFor()

  fail()
  await button(visitor, 'Cancel').click()
  await visitor.getByRole('alertdialog').waitFor({state: 'detached'})
  await visitor.getByText('Select your community').waitFor()
})

test('if a newer version has replaced a screen’s code, trying again reloads the app', async context => {
  const {phone, server} = await openTown(context)
  const visitor = await phone()

  await visitor.route(/VantiloLogin/, code => code.abort())
  // To look for a newer version, the program fetches its own page and compares the names of the scripts. This response
  // contains other names, as if a newer version had been published.
  await visitor.route(`${server.origin}/`, async route => {
    if (route.request().resourceType() === 'document') return route.continue()
    const reply = await route.fetch()
    return route.fulfill({response: reply, body: (await reply.text()).replaceAll('/index-', '/newer-')})
  })
  await visitor.getByText('Log into your account.').click()
  await visitor.getByText("That didn't load").waitFor()

  const reloaded = visitor.waitForEvent('load')
  await visitor.getByRole('button', {name: 'Try again'}).click()
  await reloaded
  await visitor.unroute(/VantiloLogin/)
  await visitor.getByText('Log into your account.').click()
  await visitor.getByLabel('Email Address').waitFor()
})
