import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import demo from '../server/seeds/demo.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

/** The demo, with a member who has joined ten more apps. */
function seedWithManySpots(email: string) {
  const uid = demo.accounts.find(account => account.email === email)?.uid
  const spots = Array.from({length: 10}, (_, n) => n)
  return demoWith({
    ...Object.fromEntries(spots.map(n => [`/appsMetadata/Spot${n}`, {name: `Spot ${n}`, hideInVantilo: true}])),
    ...Object.fromEntries(spots.map(n => [`/users/${uid}/appsJoined/Spot${n}`, true])),
  })
}

test('with the keyboard, a dialog about deleting can be canceled, and only its own button deletes', async context => {
  const email = 'member@example.org'
  const {phone} = await openTown(context, {seed: seedWithManySpots(email)})
  const page = await phone()
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key)
  }
  const focused = (text: string) => page.locator(':focus', {hasText: text}).waitFor()
  // Keys that are pressed before the dialog has the focus would get lost.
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

  // The focus has returned to the button that opened the dialog.
  await focused('Remove all spots')
  await press('Enter')
  await isAsked('Remove all spots?')
  await press('Tab')
  await focused('Remove All')
  await press('Enter')
  await page.getByText('Spot 0').waitFor({state: 'detached'})
})

test('going back restores the focus', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Lunch'}).press('Enter')
  await page.getByText('Everything is cooked here').waitFor()
  await page.getByRole('button', {name: 'Go back'}).last().press('Enter')
  await page.locator(':focus', {hasText: 'LUNCH'}).waitFor()
})

test('keyboard users are told how to move a tile', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Lunch'}).waitFor()
  await button(page, 'Customize').press('Enter')
  await page.getByText('Hold & drag to reorder').waitFor()
  await button(page, 'Remove This Week').waitFor()
  // Accepts any visible help: a text about keys, or buttons that move the tile.
  const words = page.getByText(/\b(alt|arrow|keys?)\b/i)
  const told = words.or(page.getByRole('button', {name: /^move\b/i})).filter({visible: true})
  for (let presses = 0; presses < 12 && !(await told.count()); presses++) await page.keyboard.press('Tab')
  assert(await told.count(), 'Nothing says which keys move a tile.')
})

/** Records what live regions announce. */
const recordAnnouncements = () => {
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

/**
 * Waits until a screen reader would announce `words`: as the focused element, in a live region or as the page's title.
 */
async function untilAnnounced(page: Page, words: string) {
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

test('screen readers announce new screens and that a form was sent', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await page.evaluate(recordAnnouncements)
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Report an Absence'}).press('Enter')
  await page.getByRole('textbox', {name: 'Child’s name'}).waitFor()
  await untilAnnounced(page, 'Report an Absence')

  await page.getByRole('textbox', {name: 'Child’s name'}).fill('Ola')
  await page.getByRole('combobox', {name: 'Class'}).press('Enter')
  await page.getByRole('option', {name: 'Birch'}).press('Enter')
  await button(page, 'Submit').press('Enter')
  await page.getByText('Thank you, the class teacher knows.').waitFor()
  await untilAnnounced(page, 'Thank you, the class teacher knows.')

  // The menu closes after the new screen has opened, which must have the focus.
  await button(page, 'Go back').press('Enter')
  await button(page, 'Menu').press('Enter')
  await button(page, 'Profile & preferences').press('Enter')
  await page.locator(':focus', {hasText: /^Profile$/i}).waitFor()
})

test('screen readers announce new messages on the home screen', async context => {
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

/** Checks that an element has the focus. Otherwise, keyboard users would start again at the top of the page. */
const untilFocused = (page: Page) => page.waitForFunction(() => document.activeElement !== document.body)

test('the focus isn’t lost when a message is deleted with the keyboard', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Messages'}).press('Enter')
  await button(page, 'Delete messages').press('Enter')
  await button(page, 'Delete Harvest Fair on Saturday').press('Enter')
  await button(page, 'Delete Harvest Fair on Saturday').waitFor({state: 'detached'})
  await untilFocused(page)
})

test('the focus isn’t lost when something is deleted after a confirmation', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').press('Enter')
  await page.getByRole('button', {name: 'Scheduled notifications'}).press('Enter')
  await button(page, 'Delete').press('Enter')
  await button(page, '💥 Delete').press('Enter')
  await page.getByText('Library books, please').waitFor({state: 'detached'})
  await untilFocused(page)
})

test('closing the block menu with Escape returns the focus to its button', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'creator@example.org')
  await button(page, 'Admin').click()
  await page.getByText('All screens').click()
  await page.getByRole('button', {name: 'Lunch'}).click()
  await button(page, 'Edit Content').click()
  // The first round also loads the sheet's code.
  const add = button(page, 'Add below').nth(2)
  for (const _ of ['slowly', 'at once']) {
    await add.press('Enter')
    await page.locator(':focus', {hasText: 'What would you like to add?'}).waitFor()
    await page.keyboard.press('Escape')
    await add.waitFor()
    // The button itself has the focus, or an element that contains no other button of this kind.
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

test('buttons have unique names that include the state of their menu or sort order', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  // What a member may write depends on privileges. They have loaded when this button appears.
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
  // The whole table fits on a laptop's screen.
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
