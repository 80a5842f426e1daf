import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {schoolID} from '../server/seeds/school.ts'
import {button, enter, openTown} from './phone.ts'

/** The member's row in the list, including its badges. */
const row = (page: Page, text: string) => page.getByRole('button').filter({hasText: text})

test('an admin is found by a part of the name, and a revoked privilege shows in the list immediately', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'creator@example.org')
  await button(page, 'Admin').click()
  await button(page, 'All members').click()

  await page.getByPlaceholder('Search by name or email').fill('lindq')
  await row(page, 'Theo').click()
  await page.getByRole('checkbox', {name: 'All members'}).click()
  await button(page, 'Go back').click()
  await row(page, 'Theo').getByText('Limited Admin').waitFor()
})

test('a pasted list of people is invited with a type, groups and privileges, and revoked invitations are void', async context => {
  const {phone, sent, server} = await openTown(context)
  const page = await phone()
  await enter(page, 'creator@example.org')
  await button(page, 'Admin').click()
  await button(page, 'All members').click()
  await button(page, 'Send invites').click()

  // The second one is still being typed.
  await page.getByLabel('Emails').fill('bo@x, Ann Lee <ann@exa')
  await page.getByText('1 invalid email will be skipped').waitFor()
  await page.getByLabel('Emails').fill('ada@example.org, member@example.org\nbo@example.org\tada@example.org')
  await page.getByText('1 duplicate email will be skipped').waitFor()
  await page.getByText('1 email of an existing member/invitation will be skipped').waitFor()
  await page.getByRole('combobox', {name: 'Account Type'}).click()
  await page.getByRole('option', {name: 'Teacher'}).click()
  await page.getByRole('checkbox', {name: 'Choir'}).click()
  await page.getByRole('checkbox', {name: 'Banner message'}).click()

  // Without a response, the form must not show thanks, but keep all input.
  await page.route('**/send-invitations', route => route.abort(), {times: 4})
  await button(page, 'Send 2 invitations').click()
  await page.getByText("we don't know whether it worked").waitFor()
  await button(page, 'OK').click()
  await button(page, 'Send 2 invitations').click()
  await page.getByText('ada@example.org, bo@example.org').waitFor()
  await button(page, 'Done').click()

  // The new address is used without saving it first.
  await row(page, 'bo@example.org').click()
  await page.getByPlaceholder('Email', {exact: true}).fill('beau@example.org')
  await button(page, 'Resend Invitation').click()
  await page.getByText('Sent another invitation email 👍').waitFor()
  await button(page, 'Go back').click()

  await row(page, 'beau@example.org').getByText('Invited').waitFor()
  const codes = new Map((await sent('email')).map(({to, text}) => [to, /code: (\w+)/.exec(text)?.[1]]))
  deepEqual([...codes.keys()].sort(), ['ada@example.org', 'beau@example.org', 'bo@example.org'])

  await row(page, 'beau@example.org').click()
  await button(page, 'Revoke Invitation').click()
  await button(page, '💥 Revoke').click()
  await row(page, 'beau@example.org').waitFor({state: 'detached'})

  const show = async (email: string) => {
    const body = JSON.stringify({databaseAppID: schoolID, code: codes.get(email)})
    const headers = {'Content-Type': 'application/json'}
    const reply = await fetch(`${server.origin}/api/get-user-from-invitation-code`, {method: 'POST', headers, body})
    return (await reply.json()) as {user?: object | null}
  }
  const {type, groups, privileges} = Object((await show('ada@example.org')).user)
  deepEqual({type, groups, privileges}, {type: 'faculty', groups: {choir: true}, privileges: {HomeScreenBanner: true}})
  for (const email of ['bo@example.org', 'beau@example.org']) equal((await show(email)).user, null)
})

test('usage statistics show an error if they can’t load, and list the members behind each number', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone()
  await enter(page, 'creator@example.org')
  await button(page, 'Admin').click()
  await button(page, 'App usage').waitFor()
  const members = `/memberRecords/${schoolID}`
  await fault({read: members})

  await button(page, 'App usage').click()
  await button(page, 'Try again').waitFor()
  await fault({read: members, times: 0})
  await button(page, 'Try again').click()
  await page.getByText('32 people used your app within the last 7 days, which is 86% of').waitFor()
  await button(page, 'View users').nth(1).click()
  await page.getByText('members who opened this app within the past 7 days').waitFor()
  await row(page, 'Nora Whitfield').click()
  await page.getByText('Last opened:').waitFor()
})
