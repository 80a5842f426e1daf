import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {button, enter, openTown} from './phone.ts'
import {openRecords} from './records.ts'

// Two people have the same thing open, and each changes something else of it: both changes stay.

const tall = {width: 400, height: 1800}

const openOwn = async (page: Page, part: string) => {
  await button(page, 'Menu').click()
  await page.getByText('Profile & preferences').click()
  await page.getByText(part).click()
}

test('a withdrawn right stays withdrawn, and everybody’s choice of groups stays, on the pages of all who change a member', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const [head, office, priya] = [await phone(tall), await phone(tall), await phone(tall)]
  await Promise.all(
    (
      [
        [head, 'creator@example.org'],
        [office, 'admin@example.org'],
      ] as const
    ).map(async ([page, email]) => {
      await enter(page, email)
      await button(page, 'Admin').click()
      await button(page, 'All members').click()
      await page.getByText('Priya Raman').click()
      await page.getByRole('checkbox', {name: 'Send notification', checked: true}).waitFor()
    }),
  )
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
  await enter(coach, 'dan@example.org', 'Riverbend Rowing Club')
  await button(coach, 'Admin').click()
  await button(coach, 'All members').click()
  await coach.getByText('nora@example.org').waitFor()
})
