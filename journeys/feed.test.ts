import {deepEqual, match} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown, touchTwice} from './phone.ts'

const messages = (page: Page) => page.getByRole('log').getByText(/^(Route 2 .*|One|Two)$/)

async function sendPost(page: Page, opener: string, text: string) {
  await button(page, opener).click()
  await page.getByPlaceholder('Write your message here').fill(text)
  await button(page, 'Post').click()
}

test('two people who post at the same time see the same order, and each other’s like and reply', async context => {
  const {phone} = await openTown(context)
  const [nora, dan] = [await phone(), await phone()]
  for (const [page, email] of [
    [nora, 'member@example.org'],
    [dan, 'dan@example.org'],
  ] as const) {
    await enter(page, email)
    await page.getByText('PARENTS’ CHAT').click()
    await page.getByText('Route 2 is ten minutes late today').waitFor()
  }

  await Promise.all([sendPost(nora, 'New Message', 'One'), sendPost(dan, 'New Message', 'Two')])
  for (const page of [nora, dan]) await messages(page).nth(2).waitFor()
  const order = await messages(nora).allInnerTexts()
  match(order[0] ?? '', /^Route 2/)
  deepEqual(await messages(dan).allInnerTexts(), order)

  for (const page of [nora, dan]) await messages(page).filter({hasText: 'Two'}).click()
  await button(nora, '0 likes, like').last().click()
  await dan.getByText('Liked by Nora Whitfield').last().waitFor()
  await sendPost(dan, 'Reply', 'Three')
  await nora.getByText('Three').waitFor()
  await button(nora, '1 reply').last().waitFor()
})

test('an open inbox shows the newest post of a feed until the member unsubscribes', async context => {
  const {phone} = await openTown(context)
  const [nora, theo] = [await phone(), await phone()]
  await Promise.all([enter(nora, 'member@example.org'), enter(theo, 'admin@example.org')])
  await button(nora, 'Messages').click()
  await nora.getByText('Latest Message: "Found by the fish tank').waitFor()
  await theo.getByText('SCHOOL BOARD').click()
  await sendPost(theo, 'New post', 'One')

  const row = nora.getByText('Latest Message: "One"')
  await row.click()
  await button(nora, 'Stop updates').click()
  await button(nora, 'Go back').last().click()
  await row.waitFor({state: 'detached'})

  const post = theo.getByText('One', {exact: true})
  await button(theo, 'Delete message').first().click()
  await button(theo, 'Delete').click()
  await post.waitFor({state: 'detached'})
})

test('a double tap on a member removes only that member from a feed', async context => {
  const {phone} = await openTown(context)
  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await marisol.getByText('SCHOOL BOARD').click()
  await button(marisol, 'Members').click()
  await marisol.getByText('7', {exact: true}).waitFor()
  await button(marisol, 'Remove members').click()
  // The second touch hits the next row, which has moved to the same position.
  await touchTwice(marisol.getByText('lucia@example.org').nth(1))
  await marisol.getByText('6', {exact: true}).filter({visible: true}).first().waitFor()
  await marisol.reload()
  await marisol.getByText('SCHOOL BOARD').click()
  await button(marisol, 'Members').click()
  await marisol.getByText('6', {exact: true}).waitFor()
})
