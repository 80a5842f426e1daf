import {test} from 'node:test'
import {accounts, password} from '../server/seeds/people.ts'
import {button, enter, logIn, openTown} from './phone.ts'

test('users are signed out when the server has ended their session', async context => {
  const {phone, beginAnew, server} = await openTown(context)
  const nora = await phone()
  const home = nora.getByText('LUNCH')
  const welcome = nora.getByText('join an app')
  const {email} = accounts.nora

  await enter(nora, email)
  await home.waitFor()
  const request = async (call: string, body: object) => {
    const address = `${server.origin}/identitytoolkit.googleapis.com/v1/accounts:${call}`
    return (await fetch(address, {method: 'POST', body: JSON.stringify(body)})).json()
  }
  const {idToken} = await request('signInWithPassword', {email, password})
  // Setting a password ends all other sessions.
  await request('update', {idToken, password})
  await welcome.waitFor()

  /** Restarts the server with new data, and then opens the app again in the same browser. */
  const reopenAfterReset = async () => {
    await nora.goto('about:blank')
    await beginAnew()
    await nora.goto(server.origin)
  }
  await enter(nora, email)
  await home.waitFor()
  await reopenAfterReset()
  await welcome.waitFor()

  // A hosted Firebase project refuses unknown sessions with other error codes than the local server. These must sign
  // the user out, too.
  await enter(nora, email)
  await home.waitFor()
  const refuseRequests = (path: RegExp, message: string) =>
    nora.route(path, route => route.fulfill({status: 400, json: {error: {message}}}))
  await refuseRequests(/accounts:lookup/, 'INVALID_ID_TOKEN')
  await refuseRequests(/securetoken/, 'INVALID_REFRESH_TOKEN')
  await reopenAfterReset()
  await welcome.waitFor()
})

test('on a shared tablet, each person returns to the app that they used last', async context => {
  const {phone, server} = await openTown(context)
  const firstTab = await phone()
  await enter(firstTab, accounts.nora.email, 'Riverbend Rowing Club')
  await firstTab.getByText('TRAINING').waitFor()

  const secondTab = await firstTab.context().newPage()
  await secondTab.goto(server.origin)
  const signOut = async () => {
    await button(secondTab, 'Menu').click()
    await secondTab.getByText('Profile & preferences').click()
    await button(secondTab, 'Sign out').click()
    await secondTab.getByRole('alertdialog').getByRole('button', {name: 'Sign out'}).click()
  }
  await signOut()
  await enter(secondTab, accounts.ivy.email)
  await secondTab.getByText('THIS WEEK').waitFor()
  // Nora's screens have closed, with everything that she had typed.
  await firstTab.getByText('TRAINING').waitFor({state: 'detached'})

  await signOut()
  await logIn(secondTab, accounts.nora.email)
  await secondTab.getByText('Select your community').waitFor()
  await secondTab.reload()
  await secondTab.getByText('TRAINING').waitFor()
})
