import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {openAdmin, openMember, tall} from './colleagues.ts'
import {button, enter, openTown} from './phone.ts'
import {openRecords} from './records.ts'

// Two people have the same record open, and each changes a different part of it. Both changes must be kept.

const openOwn = async (page: Page, part: string) => {
  await button(page, 'Menu').click()
  await page.getByText('Profile & preferences').click()
  await page.getByText(part).click()
}

test('a revoked privilege stays revoked and group changes are merged while several people edit a member', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [head, office] = await openMember(phone, 'Priya Raman')
  const priya = await phone(tall)
  await enter(priya, 'priya@example.org')
  await openOwn(priya, 'My groups')

  // Takes the first match: her own groups are above the groups that she may notify.
  const toggle = async (page: Page, ...names: string[]) => {
    for (const name of names) await page.getByRole('checkbox', {name, exact: true}).first().click()
  }
  await Promise.all([
    toggle(head, 'Send notification', 'Choir'),
    toggle(office, 'Banner message', 'Running Club'),
    toggle(priya, 'Bus Route 2'),
  ])
  const isTicked = (page: Page, name: string, checked: boolean) =>
    page.getByRole('checkbox', {name, exact: true, checked}).first().waitFor()
  for (const page of [head, office]) {
    await isTicked(page, 'Send notification', false)
    await isTicked(page, 'Banner message', true)
  }
  for (const page of [head, office, priya]) {
    await isTicked(page, 'Choir', true)
    await isTicked(page, 'Running Club', false)
    await isTicked(page, 'Bus Route 2', true)
  }
  const stored = ['privileges', 'groups'].map(part => read(`users/${uidOf('priya')}/${part}`))
  deepEqual(await Promise.all(stored), [{HomeScreenBanner: true}, {choir: true, routeTwo: true}])
})

test('a changed e-mail address also appears in the member’s other apps, for the member and for admins', async context => {
  const {phone} = await openTown(context)
  const [nora, tablet, coach] = [await phone(), await phone(), await phone(tall)]
  await enter(nora, 'member@example.org')
  await openOwn(nora, 'My profile')
  await nora.getByLabel('Email').fill('nora@example.org')
  await button(nora, 'Save Changes').click()
  await nora.getByText('Account details updated').waitFor()

  await enter(tablet, 'nora@example.org', 'Riverbend Rowing Club')
  await openOwn(tablet, 'My profile')
  equal(await tablet.getByLabel('Email').inputValue(), 'nora@example.org')
  await openAdmin(coach, 'dan@example.org', 'All members', 'Riverbend Rowing Club')
  await coach.getByText('nora@example.org').waitFor()
})
