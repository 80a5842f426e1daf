import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {openAdmin, openMember, tall} from './colleagues.ts'
import {button, enter, openTown} from './phone.ts'
import {openRecords} from './records.ts'

// Two people have the same thing open, and each changes something else of it: both changes stay.

const openOwn = async (page: Page, part: string) => {
  await button(page, 'Menu').click()
  await page.getByText('Profile & preferences').click()
  await page.getByText(part).click()
}

test('a withdrawn right stays withdrawn, and everybody’s choice of groups stays, on the pages of all who change a member', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [head, office] = await openMember(phone, 'Priya Raman')
  const priya = await phone(tall)
  await enter(priya, 'priya@example.org')
  await openOwn(priya, 'My groups')

  // The groups that she may notify stand below her own.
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

test('who changes their address in one app finds the new one in the others, as do the people there', async context => {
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
