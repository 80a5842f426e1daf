import {test} from 'node:test'
import {accounts} from '../server/seeds/people.ts'
import {enter, openTown} from './phone.ts'

test('a sign-in that ended elsewhere ends here too', async context => {
  const {phone, beginAnew} = await openTown(context)
  const page = await phone()
  const home = page.getByText('LUNCH')
  const welcome = page.getByText('join an app')
  await enter(page, accounts.nora.email)
  await home.waitFor()

  await beginAnew()
  await page.reload()
  await welcome.waitFor()
  await enter(page, accounts.nora.email)
  await home.waitFor()

  // What a hosted project answers to the people of another one.
  const refuse = (path: RegExp, message: string) =>
    page.route(path, route => route.fulfill({status: 400, json: {error: {message}}}))
  await refuse(/accounts:lookup/, 'INVALID_ID_TOKEN')
  await refuse(/securetoken/, 'INVALID_REFRESH_TOKEN')
  await beginAnew()
  await page.reload()
  await welcome.waitFor()
})
