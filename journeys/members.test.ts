import {deepEqual, equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {schoolID} from '../server/seeds/school.ts'
import {button, enter, openTown} from './phone.ts'

/** The member's row in the list, including its badges. */
const row = (page: Page, text: string) => page.getByRole('button').filter({hasText: text})

test('an admin is found by a part of the name, and a revoked privilege shows in the list immediately', async context => {
  const {phone} = await openTown(context)
  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'All members').click()

  await marisol.getByPlaceholder('Search by name or email').fill('lindq')
  await row(marisol, 'Theo').click()
  await marisol.getByRole('checkbox', {name: 'All members'}).click()
  await button(marisol, 'Go back').click()
  await row(marisol, 'Theo').getByText('Limited Admin').waitFor()
})

test('a pasted list of people is invited with a type, groups and privileges, and revoked invitations are void', async context => {
  const {phone, sent, server} = await openTown(context)
  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'All members').click()
  await button(marisol, 'Send invites').click()

  // The second address is still being typed, so it doesn't count as invalid yet.
  await marisol.getByLabel('Emails').fill('bo@x, Ann Lee <ann@exa')
  await marisol.getByText('1 invalid email will be skipped').waitFor()
  await marisol.getByLabel('Emails').fill('ada@example.org, member@example.org\nbo@example.org\tada@example.org')
  await marisol.getByText('1 duplicate email will be skipped').waitFor()
  await marisol.getByText('1 email of an existing member/invitation will be skipped').waitFor()
  await marisol.getByRole('combobox', {name: 'Account Type'}).click()
  await marisol.getByRole('option', {name: 'Teacher'}).click()
  await marisol.getByRole('checkbox', {name: 'Choir'}).click()
  await marisol.getByRole('checkbox', {name: 'Banner message'}).click()

  // If neither the request nor its three retries get a response, the form must not show thanks, but keep all input.
  await marisol.route('**/send-invitations', route => route.abort(), {times: 4})
  await button(marisol, 'Send 2 invitations').click()
  await marisol.getByText("we don't know whether it worked").waitFor()
  await button(marisol, 'OK').click()
  await button(marisol, 'Send 2 invitations').click()
  await marisol.getByText('ada@example.org, bo@example.org').waitFor()
  await button(marisol, 'Done').click()

  // The invitation is resent to the address in the field, even if that address hasn't been saved.
  await row(marisol, 'bo@example.org').click()
  await marisol.getByPlaceholder('Email', {exact: true}).fill('beau@example.org')
  await button(marisol, 'Resend Invitation').click()
  await marisol.getByText('Sent another invitation email 👍').waitFor()
  await button(marisol, 'Go back').click()

  await row(marisol, 'beau@example.org').getByText('Invited').waitFor()
  const codes = new Map((await sent('email')).map(({to, text}) => [to, /code: (\w+)/.exec(text)?.[1]]))
  deepEqual([...codes.keys()].sort(), ['ada@example.org', 'beau@example.org', 'bo@example.org'])

  await row(marisol, 'beau@example.org').click()
  await button(marisol, 'Revoke Invitation').click()
  await button(marisol, '💥 Revoke').click()
  await row(marisol, 'beau@example.org').waitFor({state: 'detached'})

  const fetchInvited = async (email: string) => {
    const body = JSON.stringify({databaseAppID: schoolID, code: codes.get(email)})
    const headers = {'Content-Type': 'application/json'}
    const reply = await fetch(`${server.origin}/api/get-user-from-invitation-code`, {method: 'POST', headers, body})
    return (await reply.json()) as {user?: object | null}
  }
  const {type, groups, privileges} = Object((await fetchInvited('ada@example.org')).user)
  deepEqual({type, groups, privileges}, {type: 'faculty', groups: {choir: true}, privileges: {HomeScreenBanner: true}})
  for (const email of ['bo@example.org', 'beau@example.org']) equal((await fetchInvited(email)).user, null)
})

test('usage statistics show an error if they can’t load, and list the members behind each number', async context => {
  const {phone, fault} = await openTown(context)
  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'App usage').waitFor()
  const members = `/memberRecords/${schoolID}`
  await fault({read: members})

  await button(marisol, 'App usage').click()
  await button(marisol, 'Try again').waitFor()
  await fault({read: members, times: 0})
  await button(marisol, 'Try again').click()
  // The demo's school has 37 members.
  await marisol.getByText('32 people used your app within the last 7 days, which is 86% of').waitFor()
  await button(marisol, 'View users').nth(1).click()
  await marisol.getByText('members who opened this app within the past 7 days').waitFor()
  await row(marisol, 'Nora Whitfield').click()
  await marisol.getByText('Last opened:').waitFor()
})
