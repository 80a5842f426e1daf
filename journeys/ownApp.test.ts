import {deepEqual} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown} from './phone.ts'

const description =
  'The chess club of Marlow Falls welcomes everybody who likes to think. We need screens for Tournaments and Openings.'

test('a visitor creates and publishes an app, and a new member finds it with its newest screen', async context => {
  const {phone, fault, sent} = await openTown(context)
  const noor = await phone()

  await noor.getByText('make an app').click()
  await noor.getByText('Get started').click()
  await noor.getByText('My organization/community').click()
  await noor.getByText('Club/team').click()
  await button(noor, 'No').click()
  await noor.getByLabel("What's the name of your club/team?").fill('Chess Club')
  await noor.getByLabel('Describe your app').fill(description)
  await noor.getByLabel("How'd you discover Vantilo?").fill('A friend')
  await noor.getByText("my app doesn't need").click()
  await fault({endpoint: 'create-new-app', reply: {success: false}, times: 1})
  await noor.getByText('Build it!').click()
  await noor.getByText("we weren't able to build your app").waitFor()
  // The next response is lost. Only one app is created nevertheless.
  await fault({endpoint: 'create-new-app', drop: true, times: 1})
  await noor.getByText('Build it!').click()
  await noor.getByText('Your app is ready 🎉').waitFor()

  // Back leads from the app's welcome screen to the directory, which shows unpublished apps to their creator.
  await noor.getByText('Join!').click()
  await noor.getByText('Create account').waitFor()
  await button(noor, 'Go back').last().click()
  await noor.getByText('✨ Chess Club (unpublished)').click()

  await noor.getByText('Create account').click()
  await noor.getByText('Member', {exact: true}).click()
  await noor.getByPlaceholder('Your Full Name').fill('Noor Vance')
  await noor.getByPlaceholder('Email Address').fill('noor@example.org')
  await noor.getByPlaceholder('Password').fill('checkmate')
  await button(noor, 'Sign up').click()
  await noor.getByText('TOURNAMENTS').waitFor()
  await noor.getByText('NEW SCREEN').click()
  await button(noor, 'Link Web Page').click()
  await noor.getByLabel('Title').fill('Weather')
  await button(noor, 'Create').click()
  await noor.getByText('The new screen has been created').waitFor()
  await button(noor, 'Go back').last().click()

  // Only admins see this button: by signing up, the creator has become the owner of the app.
  await button(noor, 'Admin').click()
  await noor.getByText('Publishing & Privacy').click()
  await noor.getByText('Published', {exact: true}).click()
  await noor.getByText('Your app is live!').waitFor()

  const ada = await phone()
  await ada.getByText('join an app').click()
  await ada.getByText('Chess Club', {exact: true}).click()
  await ada.getByText('Create account').click()
  await ada.getByText('Member', {exact: true}).click()
  await ada.getByLabel('Your Full Name').fill('Ada Lund')
  await ada.getByLabel('Email Address').fill('ada@example.org')
  await ada.getByLabel('Password').fill('checkmate')
  await button(ada, 'Sign up').click()
  await ada.getByText('WEATHER').waitFor()

  // The platform gets the creator's answers, too.
  const log = (await sent('form')).flatMap(({answers}) => answers)
  deepEqual([log.length, log[1]?.answer], [10, 'Chess Club'])
})

/**
 * Simulates the hosted file store, which reads privileges only from the token's claims (docs/hosting.md, "Claims"). The
 * API renews the claims a moment after the privileges change, so the store refuses uploads with an older token. The
 * returned function renews the claims.
 */
async function simulateClaims(page: Page) {
  let areRenewed = false
  const renewedTokens = new Set<string>()
  await page.route(/securetoken/, async route => {
    const response = await route.fetch()
    // Store the token before the page receives it, or the page's next upload could arrive first.
    if (areRenewed) renewedTokens.add((await response.json()).id_token)
    return route.fulfill({response})
  })
  await page.route(/\/v0\/b\//, async route => {
    const request = route.request()
    const token = request.headers().authorization?.split(' ')[1] ?? ''
    if (request.method() !== 'POST' || renewedTokens.has(token)) return route.continue()
    return route.fulfill({status: 403, json: {error: {code: 403, message: 'Permission denied.'}}})
  })
  return () => {
    areRenewed = true
  }
}

test('the creator of a new app can upload a logo right after signing up', async context => {
  const {phone} = await openTown(context)
  const wren = await phone()
  const renewClaims = await simulateClaims(wren)
  await wren.getByText('make an app').click()
  await wren.getByText('Get started').click()
  await wren.getByText('My school/college').click()
  await button(wren, 'No').click()
  await wren.getByLabel(/What's the name of your/).fill('Beech School')
  // The only description that is accepted although it is short.
  await wren.getByLabel('Describe your app').fill('Zorbo')
  await wren.getByLabel("How'd you discover Vantilo?").fill('A friend')
  await wren.getByRole('radio', {name: /^No/}).click()
  await button(wren, 'Build it!').click()
  await button(wren, 'Join!').click()
  await button(wren, 'Create account').click()
  await button(wren, 'Parent').click()
  await wren.getByLabel('Your Full Name').fill('Wren Okoye')
  await wren.getByLabel('Email Address').fill('wren.okoye@example.org')
  await wren.getByLabel('Password').fill('beechwood')
  await button(wren, 'Sign up').click()
  await wren.getByText('Start Building!').waitFor()
  renewClaims()

  await button(wren, 'Admin').click()
  await wren.getByText('App settings & design').click()
  const [chooser] = await Promise.all([wren.waitForEvent('filechooser'), button(wren, 'Upload Logo').click()])
  await chooser.setFiles('resources/pictures/envelope.png')
  await wren.locator('img[src*="logo.png"]').first().waitFor({state: 'attached'})
})

test('when the passcode changes during sign-up, visitors enter the new one and lose no input', async context => {
  const {phone} = await openTown(context)
  const [wren, admin] = [await phone(), await phone()]
  await wren.getByText('join an app').click()
  await wren.getByText('Old Mill Players').click()
  await wren.getByLabel('Passcode').fill('curtain')
  await button(wren, 'Submit').click()
  await button(wren, 'Create account').click()
  await wren.getByLabel('Your Full Name').fill('Wren Okoye')
  await wren.getByLabel('Email Address').fill('wren.okoye@example.org')
  await wren.getByLabel('Password').fill('candles')

  await enter(admin, 'lucia@example.org', 'Old Mill Players')
  await button(admin, 'Admin').click()
  await admin.getByText('Publishing & privacy').click()
  await admin.getByLabel('Passcode').fill('CANDLE')
  await button(admin, 'Go back').last().click()
  await admin.getByText('Publishing & privacy').click()
  await admin.getByText('enter the passcode "CANDLE"').waitFor()

  await button(wren, 'Sign up').click()
  await button(wren, 'Enter passcode').click()
  await wren.getByLabel('Passcode').last().fill('candle')
  await button(wren, 'Submit').last().click()
  await button(wren, 'Sign up').click()
  await wren.getByText('REHEARSALS').waitFor()
})
