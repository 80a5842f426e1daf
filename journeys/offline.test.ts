import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('a start without the internet says so, and goes on by itself when it is back', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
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
