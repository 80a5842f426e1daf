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
  const page = await phone()
  const html = await (await fetch(server.origin)).text()
  const scripts = Array.from(html.matchAll(/src="([^"]+\.js)"/g), ([, script]) => script ?? '')
  // All other scripts never finish loading.
  await page.route('**/*.js', async (route, request) => {
    if (scripts.includes(new URL(request.url()).pathname)) await route.continue()
  })
  await page.reload()
  await page.getByText('make an app').waitFor()

  for (const script of scripts) {
    const code = await (await fetch(server.origin + script)).text()
    ok(!code.includes('firebaseio.com'), 'The first screen imports Firebase, perhaps indirectly.')
  }
})

test('later starts connect while the sign-in is checked, and need one round trip to the database', async context => {
  const {ownPhone} = await openTown(context)
  const page = await ownPhone()
  await enter(page, accounts.nora.email)
  await page.getByText('LUNCH').waitFor()

  const opened = Promise.withResolvers<void>()
  const askedAll = Promise.withResolvers<void>()
  await page.route(/accounts:lookup/, async route => {
    await opened.promise
    await route.continue()
  })
  await page.routeWebSocket(/\.ws/, socket => {
    opened.resolve()
    const server = socket.connectToServer()
    socket.onMessage(message => {
      server.send(message)
      // The home screen's last request is whether the member follows this feed.
      if (String(message).includes(`/apps/${schoolID}/activityFeeds/parentsChat/subscribers/`)) askedAll.resolve()
    })
    server.onMessage(async message => {
      if (!String(message).startsWith('{"t":"c"')) await askedAll.promise
      socket.send(message)
    })
  })
  await page.reload()
  await page.getByText('LUNCH').waitFor()
})

/** Returns a function that changes records of the school with the privileges of its office. */
async function openOffice(context: TestContext, origin: string) {
  context.after(disconnect)
  const office = connect(origin)
  await signInWithEmailAndPassword(office.auth, accounts.theo.email, password)
  return (changes: object) => update(ref(office.database, `apps/${schoolID}`), changes)
}

const {uid, email} = accounts.nora

test('after a change of type or a removal, the next start shows only what the member may see now', async context => {
  const {phone, server} = await openTown(context)
  const change = await openOffice(context, server.origin)

  const page = await phone()
  await enter(page, email)
  await page.getByText('PARENTS’ CHAT').waitFor()

  await change({[`users/${uid}/type`]: 'faculty', [`activityFeeds/parentsChat/subscribers/${uid}`]: null})
  await page.reload()
  await page.getByText('TEACHERS’ ROOM').waitFor()
  equal(await page.getByText('PARENTS’ CHAT').count(), 0)

  await change({[`users/${uid}`]: null})
  // The splash screen stays until the first screen is chosen.
  await page.route(/accounts:lookup/, async route => {
    await page.locator('#splash').waitFor()
    await route.continue()
  })
  await page.reload()
  await page.locator('#splash').waitFor()
  await page.locator('#splash').waitFor({state: 'detached'})
  equal(await page.getByText(/TEACHERS’ ROOM|LUNCH/).count(), 0)
})

test('a member who is removed while the app is open has to leave the home screen', async context => {
  const {phone, server} = await openTown(context)
  const change = await openOffice(context, server.origin)
  const page = await phone()
  await enter(page, email)
  await page.getByRole('button', {name: 'Customize'}).click()
  await page.getByRole('button', {name: 'Remove This Week'}).waitFor()

  await change({[`users/${uid}`]: null})
  await page.getByRole('button', {name: 'Remove This Week'}).click()
  await page.getByText('join an app').waitFor()
})
