import {equal, ok} from 'node:assert/strict'
import {type TestContext, test} from 'node:test'
import {signInWithEmailAndPassword} from 'firebase/auth'
import {ref, update} from 'firebase/database'
import {accounts, password} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {connect, disconnect} from '../server/testClient.ts'
import {enter, openTown} from './phone.ts'

test('a visitor’s first screen needs only the scripts of the page, which don’t include Firebase', async context => {
  const {phone, server} = await openTown(context)
  const visitor = await phone()
  const html = await (await fetch(server.origin)).text()
  const scripts = Array.from(html.matchAll(/src="([^"]+\.js)"/g), ([, script]) => script ?? '')
  // All other scripts never finish loading.
  await visitor.route('**/*.js', async (route, request) => {
    if (scripts.includes(new URL(request.url()).pathname)) await route.continue()
  })
  await visitor.reload()
  await visitor.getByText('make an app').waitFor()

  for (const script of scripts) {
    const code = await (await fetch(server.origin + script)).text()
    ok(!code.includes('firebaseio.com'), 'The first screen imports Firebase, perhaps indirectly.')
  }
})

test('reopening the app connects during the sign-in check, and needs one database round trip', async context => {
  const {ownPhone} = await openTown(context)
  // No other test reuses the page of `ownPhone`, so its connection may be intercepted.
  const nora = await ownPhone()
  await enter(nora, accounts.nora.email)
  await nora.getByText('LUNCH').waitFor()

  const socketOpened = Promise.withResolvers<void>()
  const allRequested = Promise.withResolvers<void>()
  await nora.route(/accounts:lookup/, async route => {
    await socketOpened.promise
    await route.continue()
  })
  await nora.routeWebSocket(/\.ws/, socket => {
    socketOpened.resolve()
    const server = socket.connectToServer()
    socket.onMessage(message => {
      server.send(message)
      // The home screen's last request is whether the member follows this feed.
      if (String(message).includes(`/apps/${schoolID}/activityFeeds/parentsChat/subscribers/`)) allRequested.resolve()
    })
    server.onMessage(async message => {
      // All replies wait for the last request. Only the messages that open the connection arrive at once.
      if (!String(message).startsWith('{"t":"c"')) await allRequested.promise
      socket.send(message)
    })
  })
  await nora.reload()
  await nora.getByText('LUNCH').waitFor()
})

/** Signs in as an admin of the school. Returns a function that changes its records. */
async function connectAsAdmin(context: TestContext, origin: string) {
  context.after(disconnect)
  const admin = connect(origin)
  await signInWithEmailAndPassword(admin.auth, accounts.theo.email, password)
  return (changes: object) => update(ref(admin.database, `apps/${schoolID}`), changes)
}

const {uid, email} = accounts.nora

test('a member who was removed or got another type sees no forbidden screens at the next start', async context => {
  const {phone, server} = await openTown(context)
  const change = await connectAsAdmin(context, server.origin)

  const nora = await phone()
  await enter(nora, email)
  await nora.getByText('PARENTS’ CHAT').waitFor()

  await change({[`users/${uid}/type`]: 'faculty', [`activityFeeds/parentsChat/subscribers/${uid}`]: null})
  await nora.reload()
  await nora.getByText('TEACHERS’ ROOM').waitFor()
  equal(await nora.getByText('PARENTS’ CHAT').count(), 0)

  await change({[`users/${uid}`]: null})
  // The first screen is chosen after this request. So the splash screen stays until the test has seen it.
  await nora.route(/accounts:lookup/, async route => {
    await nora.locator('#splash').waitFor()
    await route.continue()
  })
  await nora.reload()
  await nora.locator('#splash').waitFor()
  await nora.locator('#splash').waitFor({state: 'detached'})
  equal(await nora.getByText(/TEACHERS’ ROOM|LUNCH/).count(), 0)
})

test('a member who is removed while the app is open has to leave the home screen', async context => {
  const {phone, server} = await openTown(context)
  const change = await connectAsAdmin(context, server.origin)
  const nora = await phone()
  await enter(nora, email)
  await nora.getByRole('button', {name: 'Customize'}).click()
  await nora.getByRole('button', {name: 'Remove This Week'}).waitFor()

  await change({[`users/${uid}`]: null})
  await nora.getByRole('button', {name: 'Remove This Week'}).click()
  await nora.getByText('join an app').waitFor()
})
