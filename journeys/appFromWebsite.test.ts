import {ok} from 'node:assert/strict'
import {test} from 'node:test'
import {openTown} from './phone.ts'

test('a visitor creates an app from a website at the second attempt, after a long wait, and owns it', async context => {
  const {ownPhone, fault, server} = await openTown(context)
  // No other test reuses the page of `ownPhone`, so its clock may be changed.
  const visitor = await ownPhone()
  await visitor.clock.install()

  await visitor.getByText('make an app').click()
  await visitor.getByText('Get started').click()
  await visitor.getByText('My school/college').click()
  await visitor.getByText('Does your school/college/university have a website already?').waitFor()
  await visitor.getByRole('button', {name: 'Yes'}).click()
  await visitor.getByPlaceholder('yourwebsite.com').fill('beech.example.org')

  const greetingEndpoint = 'get-app-creation-loading-message-from-website-url'
  await fault({endpoint: greetingEndpoint, status: 500, reply: 'Out of order'})
  await visitor.getByPlaceholder('yourwebsite.com').press('Enter')
  await visitor.getByText("wasn't able to read your website").waitFor()

  // These two endpoints would read the website from the internet, so `fault` replaces their replies. The second reply
  // contains an app that another endpoint has created, so that the visitor can join it.
  await fault({
    endpoint: greetingEndpoint,
    reply: {success: true, loadingMessage: 'Hello, Beech School!', stillLoadingMessage: 'Nearly there.'},
  })
  const body = JSON.stringify({name: 'Beech School', description: 'A small school.'})
  const made = await fetch(`${server.origin}/api/create-new-app`, {method: 'POST', body})
  await fault({endpoint: 'create-new-app-from-website-url', delay: 3000, reply: await made.json()})
  await visitor.getByText('Make my app').click()
  await visitor.getByText('Hello, Beech School!').waitFor()
  await visitor.clock.runFor(24_000)
  const ring = visitor.getByRole('progressbar')
  const progress = Number(await ring.getAttribute('aria-valuenow'))
  ok(progress >= 5 && progress <= 40, `${progress} %`)
  await visitor.clock.runFor(1000)
  await visitor.getByText('Hello, Beech School!\n\nNearly there.').waitFor()

  await visitor.getByText('100%').waitFor()
  await visitor.clock.runFor(1000)
  await visitor.getByText('We finished! Join your app now to check it out.').waitFor()
  await visitor.getByText('Join my app').click()

  await visitor.getByText('Create account').click()
  await visitor.getByRole('button', {name: 'Member'}).click()
  await visitor.getByLabel('Your Full Name').fill('Wren Okoye')
  await visitor.getByLabel('Email Address').fill('wren.okoye@example.org')
  await visitor.getByLabel('Password').fill('beechwood')
  await visitor.getByRole('button', {name: 'Sign up'}).click()
  // Only the app's owner sees this button.
  await visitor.getByText('Start Building!').waitFor()
})
