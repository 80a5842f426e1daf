import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import demo from '../server/seeds/demo.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

/** The demo, with a member who has joined ten more apps. The app calls them spots. */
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
  const nora = await phone()
  const press = async (...keys: string[]) => {
    for (const key of keys) await nora.keyboard.press(key)
  }
  const untilFocusIsOn = (text: string) => nora.locator(':focus', {hasText: text}).waitFor()
  // Keys that are pressed before the dialog has the focus would get lost.
  const untilDialogOpens = (name: string) => {
    const question = nora.getByRole('alertdialog', {name})
    return question.and(nora.locator(':focus, :focus-within')).waitFor()
  }

  await enter(nora, email)
  await nora.getByRole('button', {name: 'Menu'}).press('Enter')
  await nora.getByText('Remove a spot').press('Enter')
  await untilDialogOpens("Let's clean up!")
  await press('Escape')

  const removeAll = nora.getByText('Remove all spots')
  await removeAll.press('Enter')
  await untilDialogOpens('Remove all spots?')
  await press('Enter', 'Enter', 'Space', 'Escape')
  await nora.getByRole('alertdialog').waitFor({state: 'detached'})
  await nora.getByText('Spot 0').waitFor()

  // The focus has returned to the button that opened the dialog.
  await untilFocusIsOn('Remove all spots')
  await press('Enter')
  await untilDialogOpens('Remove all spots?')
  await press('Tab')
  await untilFocusIsOn('Remove All')
  await press('Enter')
  await nora.getByText('Spot 0').waitFor({state: 'detached'})
})

test('going back restores the focus', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByRole('button', {name: 'Lunch'}).press('Enter')
  await nora.getByText('Everything is cooked here').waitFor()
  await nora.getByRole('button', {name: 'Go back'}).last().press('Enter')
  await nora.locator(':focus', {hasText: 'LUNCH'}).waitFor()
})

test('keyboard users are told how to move a tile', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByRole('button', {name: 'Lunch'}).waitFor()
  await button(nora, 'Customize').press('Enter')
  await nora.getByText('Hold & drag to reorder').waitFor()
  await button(nora, 'Remove This Week').waitFor()
  // Accepts any visible help: a text about keys, or buttons that move the tile.
  const expected = nora.getByText(/\b(alt|arrow|keys?)\b/i)
  const help = expected.or(nora.getByRole('button', {name: /^move\b/i})).filter({visible: true})
  for (let presses = 0; presses < 12 && !(await help.count()); presses++) await nora.keyboard.press('Tab')
  assert(await help.count(), 'Nothing says which keys move a tile.')
})

/** Records what live regions announce. */
const recordAnnouncements = () => {
  const announcements: string[] = []
  Object.assign(window, {announcements})
  const liveRegions = '[role=status], [role=alert], [aria-live]:not([aria-live=off])'
  new MutationObserver(changes => {
    for (const {target, addedNodes} of changes) {
      const around = target instanceof Element ? target : target.parentElement
      const text = around?.closest(liveRegions)?.textContent
      if (text) announcements.push(text)
      for (const node of addedNodes)
        if (node instanceof Element)
          for (const region of [node, ...node.querySelectorAll(liveRegions)])
            if (region.matches(liveRegions)) announcements.push(region.textContent ?? '')
    }
  }).observe(document, {childList: true, characterData: true, subtree: true})
}

/**
 * Waits until a screen reader would announce `expected`: as the focused element, in a live region or as the page's
 * title.
 */
async function untilAnnounced(page: Page, expected: string) {
  const announced = () =>
    page.evaluate(() => {
      const {activeElement: focused, body} = document
      const names = (focused?.getAttribute('aria-labelledby') ?? '')
        .split(' ')
        .map(id => document.getElementById(id)?.textContent)
      const texts = focused && focused !== body ? [focused.ariaLabel, focused.textContent, ...names] : []
      return [...(window as unknown as {announcements: string[]}).announcements, document.title, ...texts]
        .join('\n')
        .toLowerCase()
    })
  await until(async () => (await announced()).includes(expected.toLowerCase()))
}

test('screen readers announce new screens and that a form was sent', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await nora.evaluate(recordAnnouncements)
  await enter(nora, 'member@example.org')
  await nora.getByRole('button', {name: 'Report an Absence'}).press('Enter')
  await nora.getByRole('textbox', {name: 'Child’s name'}).waitFor()
  await untilAnnounced(nora, 'Report an Absence')

  await nora.getByRole('textbox', {name: 'Child’s name'}).fill('Ola')
  await nora.getByRole('combobox', {name: 'Class'}).press('Enter')
  await nora.getByRole('option', {name: 'Birch'}).press('Enter')
  await button(nora, 'Submit').press('Enter')
  await nora.getByText('Thank you, the class teacher knows.').waitFor()
  await untilAnnounced(nora, 'Thank you, the class teacher knows.')

  // The menu closes after the new screen has opened, which must have the focus.
  await button(nora, 'Go back').press('Enter')
  await button(nora, 'Menu').press('Enter')
  await button(nora, 'Profile & preferences').press('Enter')
  await nora.locator(':focus', {hasText: /^Profile$/i}).waitFor()
})

test('screen readers announce new messages on the home screen', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  const messages = nora.getByRole('button', {name: 'Messages'})
  await messages.getByLabel('New').waitFor()
  const help = await messages.evaluate(element => {
    const ids = `${element.getAttribute('aria-labelledby') ?? ''} ${element.getAttribute('aria-describedby') ?? ''}`
    const others = ids.split(' ').map(id => document.getElementById(id))
    return [element, ...others]
      .map(part => `${part?.ariaLabel ?? ''} ${part?.ariaDescription ?? ''} ${part?.textContent ?? ''}`)
      .join(' ')
  })
  assert.match(help, /\b(new|unread|news|\d+)\b/i)
})

/** Waits until any element has the focus. Without one, keyboard users would start again at the top of the page. */
const untilFocused = (page: Page) => page.waitForFunction(() => document.activeElement !== document.body)

test('the focus isn’t lost when a message is deleted with the keyboard', async context => {
  const {phone} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByRole('button', {name: 'Messages'}).press('Enter')
  await button(nora, 'Delete messages').press('Enter')
  await button(nora, 'Delete Harvest Fair on Saturday').press('Enter')
  await button(nora, 'Delete Harvest Fair on Saturday').waitFor({state: 'detached'})
  await untilFocused(nora)
})

test('the focus isn’t lost when something is deleted after a confirmation', async context => {
  const {phone} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await button(theo, 'Admin').press('Enter')
  await theo.getByRole('button', {name: 'Scheduled notifications'}).press('Enter')
  await button(theo, 'Delete').press('Enter')
  await button(theo, '💥 Delete').press('Enter')
  await theo.getByText('Library books, please').waitFor({state: 'detached'})
  await untilFocused(theo)
})

test('closing the block menu with Escape returns the focus to its button', async context => {
  const {phone} = await openTown(context)
  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await marisol.getByText('All screens').click()
  await marisol.getByRole('button', {name: 'Lunch'}).click()
  await button(marisol, 'Edit Content').click()
  // The first round also loads the sheet's code.
  const add = button(marisol, 'Add below').nth(2)
  for (const _ of ['slowly', 'at once']) {
    await add.press('Enter')
    await marisol.locator(':focus', {hasText: 'What would you like to add?'}).waitFor()
    await marisol.keyboard.press('Escape')
    await add.waitFor()
    // The button itself has the focus, or an element that contains no other button of this kind.
    await until(() =>
      add.evaluate(addButton => {
        const at = document.activeElement
        return at?.contains(addButton) && at.querySelectorAll('[aria-label="Add below"]').length < 2
      }),
    )
  }
  const last = button(marisol, 'Add a block')
  await last.press('Enter')
  await marisol.locator(':focus', {hasText: 'What would you like to add?'}).waitFor()
  await marisol.keyboard.press('Escape')
  await last.and(marisol.locator(':focus')).waitFor()
})

test('buttons have unique names that include the state of their menu or sort order', async context => {
  const {phone} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  // What a member may write depends on privileges. They have loaded when this button appears.
  await button(theo, 'Admin').waitFor()
  await button(theo, 'Messages').press('Enter')
  await theo.getByRole('button', {name: 'Write', expanded: false}).press('Enter')
  await theo.getByRole('button', {name: 'Close', expanded: true}).press('Tab')
  await theo.locator(':focus', {hasText: 'New Notification'}).waitFor()

  const priya = await phone({width: 1280, height: 800})
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await priya.getByText('Billing – payments, invoices, subscriptions').click()
  await button(priya, "Let's get started").click()
  // The whole table fits on a laptop's screen.
  const last = await button(priya, 'Overdue Invoices').boundingBox()
  assert(last && last.x + last.width <= 1280)
  await button(priya, 'Overdue Invoices').click()
  await button(priya, 'Overdue Invoices, sorted descending').waitFor()
  await button(priya, '$93.33 overdue, Jonah Whitfield').waitFor()
  const names = await priya
    .getByRole('button', {name: /^(Assign Payment Profile|\$\d+\.\d\d) /})
    .evaluateAll(all => all.map(each => each.ariaLabel ?? each.textContent))
  assert(names.length > 9)
  assert.deepEqual(names, [...new Set(names)])
})
