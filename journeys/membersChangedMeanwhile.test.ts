import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {openAdmin, openMemberAsTwoAdmins} from './openAdmin.ts'
import {button, enter, openTown, tallWindow} from './phone.ts'
import {openRecords} from './records.ts'

const openProfile = async (page: Page, part: string) => {
  await button(page, 'Menu').click()
  await page.getByText('Profile & preferences').click()
  await page.getByText(part).click()
}

test('edits of a member by several people are merged, and a revoked privilege stays revoked', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [marisol, theo] = await openMemberAsTwoAdmins(phone, 'Priya Raman')
  const priya = await phone(tallWindow)
  await enter(priya, 'priya@example.org')
  await openProfile(priya, 'My groups')

  // On admins' pages, a group can appear twice: among Priya's own groups, and below among those that she may notify.
  const toggle = async (page: Page, ...names: string[]) => {
    for (const name of names) await page.getByRole('checkbox', {name, exact: true}).first().click()
  }
  await Promise.all([
    toggle(marisol, 'Send notification', 'Choir'),
    toggle(theo, 'Banner message', 'Running Club'),
    toggle(priya, 'Bus Route 2'),
  ])
  const untilChecked = (page: Page, name: string, checked: boolean) =>
    page.getByRole('checkbox', {name, exact: true, checked}).first().waitFor()
  for (const page of [marisol, theo]) {
    await untilChecked(page, 'Send notification', false)
    await untilChecked(page, 'Banner message', true)
  }
  for (const page of [marisol, theo, priya]) {
    await untilChecked(page, 'Choir', true)
    await untilChecked(page, 'Running Club', false)
    await untilChecked(page, 'Bus Route 2', true)
  }
  const stored = ['privileges', 'groups'].map(part => read(`users/${uidOf('priya')}/${part}`))
  deepEqual(await Promise.all(stored), [{HomeScreenBanner: true}, {choir: true, routeTwo: true}])
})

test('a changed e-mail address appears in all apps of the member, also for their admins', async context => {
  const {phone} = await openTown(context)
  const [nora, noraTablet, dan] = [await phone(), await phone(), await phone(tallWindow)]
  await enter(nora, 'member@example.org')
  await openProfile(nora, 'My profile')
  await nora.getByLabel('Email').fill('nora@example.org')
  await button(nora, 'Save Changes').click()
  await nora.getByText('Account details updated').waitFor()

  await enter(noraTablet, 'nora@example.org', 'Riverbend Rowing Club')
  await openProfile(noraTablet, 'My profile')
  equal(await noraTablet.getByLabel('Email').inputValue(), 'nora@example.org')
  await openAdmin(dan, 'dan@example.org', 'All members', 'Riverbend Rowing Club')
  await dan.getByText('nora@example.org').waitFor()
})
