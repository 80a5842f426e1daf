import {test} from 'node:test'
import demo from '../server/seeds/demo.ts'
import {demoWith, enter, openTown} from './phone.ts'

/** The demo, with a member who has joined more apps than anybody tidies up one by one. */
function seedWithManySpots(email: string) {
  const uid = demo.accounts.find(account => account.email === email)?.uid
  const spots = Array.from({length: 10}, (_, n) => n)
  return demoWith({
    ...Object.fromEntries(spots.map(n => [`/appsMetadata/Spot${n}`, {name: `Spot ${n}`, hideInVantilo: true}])),
    ...Object.fromEntries(spots.map(n => [`/users/${uid}/appsJoined/Spot${n}`, true])),
  })
}

test('with keys alone, a question about deleting is left, and only its own button deletes', async context => {
  const email = 'member@example.org'
  const {phone} = await openTown(context, {seed: seedWithManySpots(email)})
  const page = await phone()
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key)
  }
  const focused = (text: string) => page.locator(':focus', {hasText: text}).waitFor()
  const question = page.getByRole('alertdialog', {name: 'Remove all spots?'})

  await enter(page, email)
  await page.getByRole('button', {name: 'Menu'}).press('Enter')
  await page.getByText('Remove a spot').press('Enter')
  await page.getByRole('alertdialog').waitFor()
  await press('Escape')

  const removeAll = page.getByText('Remove all spots')
  await removeAll.press('Enter')
  await question.waitFor()
  await press('Enter', 'Enter', 'Space', 'Escape')
  await question.waitFor({state: 'detached'})
  await page.getByText('Spot 0').waitFor()

  // The focus is back where it was.
  await focused('Remove all spots')
  await press('Enter')
  await question.waitFor()
  await press('Tab')
  await focused('Remove All')
  await press('Enter')
  await page.getByText('Spot 0').waitFor({state: 'detached'})
})

test('who goes back finds the focus on what they came from', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Lunch'}).press('Enter')
  await page.getByText('Everything is cooked here').waitFor()
  await page.getByRole('button', {name: 'Go back'}).last().press('Enter')
  await page.locator(':focus', {hasText: 'LUNCH'}).waitFor()
})
