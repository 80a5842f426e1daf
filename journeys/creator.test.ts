import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {latencyProxy} from '../scripts/latencyProxy.ts'
import {uidOf} from '../server/seeds/people.ts'
import {demoWith, enter, openTown} from './phone.ts'

const button = (page: Page, name: string) => page.getByRole('button', {name})

/** Waits until a button is marked as "New", then taps it. */
const tapWhenNew = async (page: Page, name: string) => {
  await button(page, name).getByLabel('New').waitFor()
  await button(page, name).click()
}

test('a creator follows the tutorial and sets a passcode over a slow connection, and a new member finds the result', async context => {
  // Marisol has finished the tutorial in the demo data. Without her tasks, it starts from the beginning.
  const seed = demoWith({[`/apps/MapleHollowSchool/users/${uidOf('marisol')}/tasks`]: null})
  const {phone, server} = await openTown(context, {seed})
  const [creator, newcomer] = [await phone(), await phone()]
  const proxy = await latencyProxy(server.origin)
  context.after(proxy.close)
  await creator.goto(proxy.origin)
  await enter(creator, 'creator@example.org')
  await creator.getByText('Start Building!').click()
  await creator.getByText('Check out default portals').click()
  await button(creator, 'Guide Me There').click()
  await tapWhenNew(creator, 'Admin')
  await tapWhenNew(creator, 'Home screen arrangement')

  await button(creator, 'Set by Account Type').click()
  await creator.getByRole('combobox').click()
  await creator.getByText('Parent', {exact: true}).click()
  await button(creator, 'Remove Report an Absence').click()
  await creator.goBack()

  await creator.getByText('Account types').click()
  await creator.getByLabel('Title').nth(1).fill('')
  await creator.getByLabel('Title').nth(1).pressSequentially('Guardian')
  await creator.getByText('Anyone can join this app as a guardian.').waitFor()
  await creator.goBack()

  await creator.getByText('Publishing & privacy').click()
  await creator.getByText('Private', {exact: true}).click()
  proxy.delay = 400
  await creator.getByLabel('Passcode').pressSequentially('Open Barn')
  await creator.getByText('the passcode "Open Barn"').waitFor()
  proxy.delay = 0
  await creator.goBack()

  await creator.getByText('View app as member').click()
  await button(creator, 'View as Member').click()
  await button(creator, 'OK').click()
  await creator.getByText('THIS WEEK').waitFor()
  equal(await button(creator, 'Admin').count(), 0)
  equal(await creator.getByRole('progressbar', {name: 'Progress'}).count(), 0)
  await creator.reload()
  await button(creator, 'Admin').waitFor()

  await newcomer.getByText('join an app').click()
  await newcomer.getByText('Maple Hollow School').click()
  await newcomer.getByLabel('Passcode').fill('open barn')
  await button(newcomer, 'Submit').click()
  await button(newcomer, 'Create account').click()
  await button(newcomer, 'Guardian').click()
  await newcomer.getByLabel('Your Full Name').fill('June Park')
  await newcomer.getByLabel('Email Address').fill('june@example.org')
  await newcomer.getByLabel('Password').fill('maplehollow')
  await button(newcomer, 'Sign up').click()
  await button(newcomer, 'Begin!').click()
  await newcomer.getByText('THIS WEEK').waitFor()
  equal(await newcomer.getByText('REPORT AN ABSENCE').count(), 0)
})
