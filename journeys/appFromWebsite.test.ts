import {ok} from 'node:assert/strict'
import {test} from 'node:test'
import {openTown} from './phone.ts'

test('a visitor creates an app from a website at the second attempt, after a long wait, and owns it', async context => {
  const {ownPhone, fault, server} = await openTown(context)
  const page = await ownPhone()
  await page.clock.install()

  await page.getByText('make an app').click()
  await page.getByText('Get started').click()
  await page.getByText('My school/college').click()
  await page.getByText('Does your school/college/university have a website already?').waitFor()
  await page.getByRole('button', {name: 'Yes'}).click()
  await page.getByPlaceholder('yourwebsite.com').fill('beech.example.org')

  const greeting = 'get-app-creation-loading-message-from-website-url'
  await fault({endpoint: greeting, status: 500, reply: 'Out of order'})
  await page.getByPlaceholder('yourwebsite.com').press('Enter')
  await page.getByText("wasn't able to read your website").waitFor()

  // Replaces the real endpoint, which would read the website.
  await fault({
    endpoint: greeting,
    reply: {success: true, loadingMessage: 'Hello, Beech School!', stillLoadingMessage: 'Nearly there.'},
  })
  const body = JSON.stringify({name: 'Beech School', description: 'A small school.'})
  const made = await fetch(`${server.origin}/api/create-new-app`, {method: 'POST', body})
  await fault({endpoint: 'create-new-app-from-website-url', delay: 3000, reply: await made.json()})
  await page.getByText('Make my app').click()
  await page.getByText('Hello, Beech School!').waitFor()
  await page.clock.runFor(24_000)
  const ring = page.getByRole('progressbar')
  const progress = Number(await ring.getAttribute('aria-valuenow'))
  ok(progress >= 5 && progress <= 40, `${progress} %`)
  await page.clock.runFor(1000)
  await page.getByText('Hello, Beech School!\n\nNearly there.').waitFor()

  await page.getByText('100%').waitFor()
  await page.clock.runFor(1000)
  await page.getByText('We finished! Join your app now to check it out.').waitFor()
  await page.getByText('Join my app').click()

  await page.getByText('Create account').click()
  await page.getByRole('button', {name: 'Member'}).click()
  await page.getByLabel('Your Full Name').fill('Wren Okoye')
  await page.getByLabel('Email Address').fill('wren.okoye@example.org')
  await page.getByLabel('Password').fill('beechwood')
  await page.getByRole('button', {name: 'Sign up'}).click()
  // Only the app's owner sees this button.
  await page.getByText('Start Building!').waitFor()
})
