import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, demoWith, enter, openTown, tallWindow} from './phone.ts'

const connect = async (page: Page) => {
  await enter(page, 'dan@example.org', 'Riverbend Rowing Club')
  await button(page, 'Admin').click()
  await page.getByText('Enable integration').click()
  await page.getByPlaceholder('Email').fill('dan@example.org')
  await page.getByPlaceholder('Password').fill('maplehollow')
  await page.getByRole('checkbox').click()
  await button(page, 'Connect').click()
}

test('an owner connects an app with its school, and a parent finds their own child in the app', async context => {
  const {phone, fault} = await openTown(context)
  const dan = await phone()
  await connect(dan)
  await dan.getByText('One More Step', {exact: true}).waitFor()
  await button(dan, 'Enable Integration').click()
  await dan.getByText('Setup Not Completed').waitFor()
  await button(dan, 'OK').click()

  const popup = dan.waitForEvent('popup')
  await button(dan, 'Wrenfield').click()
  const school = await popup
  await school.getByLabel('Your email').fill('dan@example.org')
  await school.getByLabel('Your password').fill('maplehollow')
  await school.getByLabel('Whom to invite').fill('support@example.org')
  await school.getByRole('button', {name: 'Invite'}).click()
  await school.getByLabel('Whom to invite').waitFor({state: 'detached'})

  // The server accepts the invitation, but its response is lost.
  await fault({endpoint: 'wf-accept-invitation-vantilo-account', drop: true, times: 1})
  await button(dan, 'Enable Integration').click()
  await dan.getByText('automatically link 2 Wrenfield user accounts').waitFor()
  await button(dan, 'OK').click()
  await dan.getByText('Your app is linked with Wrenfield').waitFor()

  const parent = await phone()
  await enter(parent, 'member@example.org', 'Riverbend Rowing Club')
  await parent.getByRole('button', {name: /Ivy/}).waitFor()
})

test('an admin of two schools selects the one to connect', async context => {
  // Dan is already an admin of Riverbend Little Oars. This makes him an admin of Otter Creek Elementary, too.
  const dan = {id: 181, first_name: 'Dan', last_name: 'Okafor', email: 'dan@example.org', roles: ['admin']}
  const seed = demoWith({'/wrenfield/schools/4207/users/181': JSON.stringify(dan)})
  const {phone} = await openTown(context, {seed})
  const danPhone = await phone(tallWindow)
  await connect(danPhone)
  await button(danPhone, 'Otter Creek Elementary').waitFor()
  await button(danPhone, 'Riverbend Little Oars').click()
  await danPhone.getByText('One More Step', {exact: true}).waitFor()
})
