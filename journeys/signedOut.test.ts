import {test} from 'node:test'
import {accounts, password} from '../server/seeds/people.ts'
import {button, enter, logIn, openTown} from './phone.ts'

test('a revoked session ends on this device, too', async context => {
  const {phone, beginAnew, server} = await openTown(context)
  const page = await phone()
  const home = page.getByText('LUNCH')
  const welcome = page.getByText('join an app')
  const {email} = accounts.nora

  await enter(page, email)
  await home.waitFor()
  const ask = async (call: string, body: object) => {
    const address = `${server.origin}/identitytoolkit.googleapis.com/v1/accounts:${call}`
    return (await fetch(address, {method: 'POST', body: JSON.stringify(body)})).json()
  }
  const {idToken} = await ask('signInWithPassword', {email, password})
  await ask('update', {idToken, password})
  await welcome.waitFor()

  /** Opens the app in the same browser after the server has restarted with new data. */
  const comeBack = async () => {
    await page.goto('about:blank')
    await beginAnew()
    await page.goto(server.origin)
  }
  await enter(page, email)
  await home.waitFor()
  await comeBack()
  await welcome.waitFor()

  // A hosted project refuses accounts of another project with these errors.
  await enter(page, email)
  await home.waitFor()
  const refuse = (path: RegExp, message: string) =>
    page.route(path, route => route.fulfill({status: 400, json: {error: {message}}}))
  await refuse(/accounts:lookup/, 'INVALID_ID_TOKEN')
  await refuse(/securetoken/, 'INVALID_REFRESH_TOKEN')
  await comeBack()
  await welcome.waitFor()
})

test('on a shared tablet, each person returns to the app that they used last', async context => {
  const {phone, server} = await openTown(context)
  const tab = await phone()
  await enter(tab, accounts.nora.email, 'Riverbend Rowing Club')
  await tab.getByText('TRAINING').waitFor()

  const other = await tab.context().newPage()
  await other.goto(server.origin)
  const signOut = async () => {
    await button(other, 'Menu').click()
    await other.getByText('Profile & preferences').click()
    await button(other, 'Sign out').click()
    await other.getByRole('alertdialog').getByRole('button', {name: 'Sign out'}).click()
  }
  await signOut()
  await enter(other, accounts.ivy.email)
  await other.getByText('THIS WEEK').waitFor()
  // Nora's screens have closed, with everything that she had typed.
  await tab.getByText('TRAINING').waitFor({state: 'detached'})

  await signOut()
  await logIn(other, accounts.nora.email)
  await other.getByText('Select your community').waitFor()
  await other.reload()
  await other.getByText('TRAINING').waitFor()
})
