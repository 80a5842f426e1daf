import {test} from 'node:test'
import {accounts, password} from '../server/seeds/people.ts'
import {enter, openTown} from './phone.ts'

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
