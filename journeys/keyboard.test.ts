import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import demo from '../server/seeds/demo.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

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
  // A key that comes before a question has the focus goes astray.
  const isAsked = (name: string) => {
    const question = page.getByRole('alertdialog', {name})
    return question.and(page.locator(':focus, :focus-within')).waitFor()
  }

  await enter(page, email)
  await page.getByRole('button', {name: 'Menu'}).press('Enter')
  await page.getByText('Remove a spot').press('Enter')
  await isAsked("Let's clean up!")
  await press('Escape')

  const removeAll = page.getByText('Remove all spots')
  await removeAll.press('Enter')
  await isAsked('Remove all spots?')
  await press('Enter', 'Enter', 'Space', 'Escape')
  await page.getByRole('alertdialog').waitFor({state: 'detached'})
  await page.getByText('Spot 0').waitFor()

  // The focus is back where it was.
  await focused('Remove all spots')
  await press('Enter')
  await isAsked('Remove all spots?')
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

test('who has only keys reads how to move a tile', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Lunch'}).waitFor()
  await button(page, 'Customize').press('Enter')
  await page.getByText('Hold & drag to reorder').waitFor()
  await button(page, 'Remove This Week').waitFor()
  // Words about keys, or buttons that move it: anything that can be seen on the way through the tiles.
  const words = page.getByText(/\b(alt|arrow|keys?)\b/i)
  const told = words.or(page.getByRole('button', {name: /^move\b/i})).filter({visible: true})
  for (let presses = 0; presses < 12 && !(await told.count()); presses++) await page.keyboard.press('Tab')
  assert(await told.count(), 'Nothing says which keys move a tile.')
})

/** Remembers what live regions say. */
const listen = () => {
  const news: string[] = []
  Object.assign(window, {news})
  const live = '[role=status], [role=alert], [aria-live]:not([aria-live=off])'
  new MutationObserver(changes => {
    for (const {target, addedNodes} of changes) {
      const around = target instanceof Element ? target : target.parentElement
      const said = around?.closest(live)?.textContent
      if (said) news.push(said)
      for (const node of addedNodes)
        if (node instanceof Element)
          for (const region of [node, ...node.querySelectorAll(live)])
            if (region.matches(live)) news.push(region.textContent ?? '')
    }
  }).observe(document, {childList: true, characterData: true, subtree: true})
}

/** Whether a screen reader speaks of this by itself: where the focus is now, in a live region, or as the page's title. */
async function hear(page: Page, words: string) {
  const heard = () =>
    page.evaluate(() => {
      const {activeElement: at, body} = document
      const names = (at?.getAttribute('aria-labelledby') ?? '')
        .split(' ')
        .map(id => document.getElementById(id)?.textContent)
      const focused = at && at !== body ? [at.ariaLabel, at.textContent, ...names] : []
      return [...(window as unknown as {news: string[]}).news, document.title, ...focused].join('\n').toLowerCase()
    })
  await until(async () => (await heard()).includes(words.toLowerCase()))
}

test('who can’t see the screen hears what has opened, and that their form was sent', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await page.evaluate(listen)
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Report an Absence'}).press('Enter')
  await page.getByRole('textbox', {name: 'Child’s name'}).waitFor()
  await hear(page, 'Report an Absence')

  await page.getByRole('textbox', {name: 'Child’s name'}).fill('Ola')
  await page.getByRole('combobox', {name: 'Class'}).press('Enter')
  await page.getByRole('option', {name: 'Birch'}).press('Enter')
  await button(page, 'Submit').press('Enter')
  await page.getByText('Thank you, the class teacher knows.').waitFor()
  await hear(page, 'Thank you, the class teacher knows.')

  // The menu closes over the screen that it has opened.
  await button(page, 'Go back').press('Enter')
  await button(page, 'Menu').press('Enter')
  await button(page, 'Profile & preferences').press('Enter')
  await page.locator(':focus', {hasText: /^Profile$/i}).waitFor()
})

test('who can’t see the mark on the home screen hears that there are new messages', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  const messages = page.getByRole('button', {name: 'Messages'})
  await messages.getByLabel('New').waitFor()
  const told = await messages.evaluate(element => {
    const ids = `${element.getAttribute('aria-labelledby') ?? ''} ${element.getAttribute('aria-describedby') ?? ''}`
    const others = ids.split(' ').map(id => document.getElementById(id))
    return [element, ...others]
      .map(part => `${part?.ariaLabel ?? ''} ${part?.ariaDescription ?? ''} ${part?.textContent ?? ''}`)
      .join(' ')
  })
  assert.match(told, /\b(new|unread|news|\d+)\b/i)
})

/** Otherwise keys would begin at the top again. */
const hasPlace = (page: Page) => page.waitForFunction(() => document.activeElement !== document.body)

test('who deletes a message by keys goes on with the next one', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Messages'}).press('Enter')
  await button(page, 'Delete messages').press('Enter')
  await button(page, 'Delete Harvest Fair on Saturday').press('Enter')
  await button(page, 'Delete Harvest Fair on Saturday').waitFor({state: 'detached'})
  await hasPlace(page)
})

test('who deletes something by keys after a question stays where it was', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').press('Enter')
  await page.getByRole('button', {name: 'Scheduled notifications'}).press('Enter')
  await button(page, 'Delete').press('Enter')
  await button(page, '💥 Delete').press('Enter')
  await page.getByText('Library books, please').waitFor({state: 'detached'})
  await hasPlace(page)
})

test('who adds no block after all goes on by keys at the same place', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'creator@example.org')
  await button(page, 'Admin').click()
  await page.getByText('All screens').click()
  await page.getByRole('button', {name: 'Lunch'}).click()
  await button(page, 'Edit Content').click()
  // The code of the sheet comes with the first one.
  const add = button(page, 'Add below').nth(2)
  for (const _ of ['slowly', 'at once']) {
    await add.press('Enter')
    await page.locator(':focus', {hasText: 'What would you like to add?'}).waitFor()
    await page.keyboard.press('Escape')
    await add.waitFor()
    // On the button itself, or on what is around it alone.
    await until(() =>
      add.evaluate(own => {
        const at = document.activeElement
        return at?.contains(own) && at.querySelectorAll('[aria-label="Add below"]').length < 2
      }),
    )
  }
  const last = button(page, 'Add a block')
  await last.press('Enter')
  await page.locator(':focus', {hasText: 'What would you like to add?'}).waitFor()
  await page.keyboard.press('Escape')
  await last.and(page.locator(':focus')).waitFor()
})

test('what can be pressed says what it is for, and which menu or order it opened', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  // What somebody may write depends on their rights.
  await button(page, 'Admin').waitFor()
  await button(page, 'Messages').press('Enter')
  await page.getByRole('button', {name: 'Write', expanded: false}).press('Enter')
  await page.getByRole('button', {name: 'Close', expanded: true}).press('Tab')
  await page.locator(':focus', {hasText: 'New Notification'}).waitFor()

  const office = await phone({width: 1280, height: 800})
  await enter(office, 'priya@example.org', 'Otter Creek Elementary')
  await button(office, 'Admin').click()
  await office.getByText('Billing – payments, invoices, subscriptions').click()
  await button(office, "Let's get started").click()
  // The whole table fits a laptop.
  const last = await button(office, 'Overdue Invoices').boundingBox()
  assert(last && last.x + last.width <= 1280)
  await button(office, 'Overdue Invoices').click()
  await button(office, 'Overdue Invoices, sorted descending').waitFor()
  await button(office, '$93.33 overdue, Jonah Whitfield').waitFor()
  const names = await office
    .getByRole('button', {name: /^(Assign Payment Profile|\$\d+\.\d\d) /})
    .evaluateAll(all => all.map(each => each.ariaLabel ?? each.textContent))
  assert(names.length > 9)
  assert.deepEqual(names, [...new Set(names)])
})
