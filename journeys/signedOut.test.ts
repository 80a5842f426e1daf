import {test} from 'node:test'
import {accounts, password} from '../server/seeds/people.ts'
import {button, enter, logIn, openTown} from './phone.ts'

test('a sign-in that ended elsewhere ends here too', async context => {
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

  /** The same browser comes back to new data. */
  const comeBack = async () => {
    await page.goto('about:blank')
    await beginAnew()
    await page.goto(server.origin)
  }
  await enter(page, email)
  await home.waitFor()
  await comeBack()
  await welcome.waitFor()

  // What a hosted project answers to the people of another one.
  await enter(page, email)
  await home.waitFor()
  const refuse = (path: RegExp, message: string) =>
    page.route(path, route => route.fulfill({status: 400, json: {error: {message}}}))
  await refuse(/accounts:lookup/, 'INVALID_ID_TOKEN')
  await refuse(/securetoken/, 'INVALID_REFRESH_TOKEN')
  await comeBack()
  await welcome.waitFor()
})

test('on a shared tablet nobody lands in the other one’s app, and each comes back to their own', async context => {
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
  // What Nora had open is gone, with all that she had typed.
  await tab.getByText('TRAINING').waitFor({state: 'detached'})

  await signOut()
  await logIn(other, accounts.nora.email)
  await other.getByText('Select your community').waitFor()
  await other.reload()
  await other.getByText('TRAINING').waitFor()
})
