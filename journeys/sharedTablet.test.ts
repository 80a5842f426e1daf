import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {accounts} from '../server/seeds/people.ts'
import {button, enter, openTown, until} from './phone.ts'

async function signOut(page: Page) {
  await button(page, 'Menu').click()
  await page.getByText('Profile & preferences').click()
  await button(page, 'Sign out').click()
  const question = page.getByRole('alertdialog')
  await question.getByText('Do you want to sign out?').waitFor()
  const text = await question.innerText()
  await question.getByRole('button', {name: 'Sign out'}).click()
  return text
}

async function submitAbsence(page: Page, child: string) {
  await page.getByText('REPORT AN ABSENCE').click()
  await page.getByLabel('Child’s name').fill(child)
  await page.getByLabel('Class').click()
  await page.getByText('Oak').click()
  await button(page, 'Submit').click()
}

test('unsent form answers on a shared tablet are sent once, and only as the member who wrote them', async context => {
  const {phone, server} = await openTown(context)
  const [firstTab, marisol] = [await phone(), await phone()]
  const tablet = firstTab.context()
  let isOnline = false
  const requests: string[] = []
  await tablet.route('**/api/post-form-response', route => {
    requests.push(route.request().postData() ?? '')
    return isOnline ? route.continue() : route.abort()
  })

  await enter(firstTab, accounts.nora.email)
  await submitAbsence(firstTab, 'Juno')
  await firstTab.getByText("Your answers haven't arrived yet.").waitFor()
  const secondTab = await tablet.newPage()
  await secondTab.goto(server.origin)
  await secondTab.getByText('THIS WEEK').waitFor()
  equal(/It waits on this device until you sign in again/.test(await signOut(secondTab)), true)

  // The connection is back, but now Dan is signed in: Nora's answers must not be sent in his name.
  isOnline = true
  requests.length = 0
  await enter(secondTab, accounts.dan.email)
  await submitAbsence(secondTab, 'Anjali')
  await secondTab.getByText('Thank you, the class teacher knows. Get well soon!').waitFor()
  await until(async () => requests.length > 0)
  await secondTab.reload()
  await secondTab.getByText('THIS WEEK').waitFor()
  equal(/waits on this device/.test(await signOut(secondTab)), false)
  equal(requests.join().includes('Juno'), false)

  // Both tabs are now signed in as Nora and find her unsent answers, but only one may send them: there must be two
  // responses, hers and Dan's.
  await enter(secondTab, accounts.nora.email)
  await secondTab.getByText('THIS WEEK').waitFor()
  await firstTab.reload()
  await firstTab.getByText('THIS WEEK').waitFor()
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'Form responses').click()
  await button(marisol, 'Report an Absence 2 responses').click()
  await marisol.getByText('Juno').waitFor()
  await marisol.getByText('Anjali').waitFor()
})
