import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {uidOf} from '../server/seeds/people.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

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

  // The menu closes only after the new screen has opened. Then the focus must be on that screen.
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
  const accessibleText = await messages.evaluate(element => {
    const ids = `${element.getAttribute('aria-labelledby') ?? ''} ${element.getAttribute('aria-describedby') ?? ''}`
    const others = ids.split(' ').map(id => document.getElementById(id))
    return [element, ...others]
      .map(part => `${part?.ariaLabel ?? ''} ${part?.ariaDescription ?? ''} ${part?.textContent ?? ''}`)
      .join(' ')
  })
  assert.match(accessibleText, /\b(new|unread|news|\d+)\b/i)
})

test('in group chats, screen readers announce each message with its sender', async context => {
  const [nora, theo, dan] = [uidOf('nora'), uidOf('theo'), uidOf('dan')]
  const now = Date.now()
  const thread = {
    [now - 9]: {message: 'Who drives?', sender: theo, timestamp: new Date(now - 9).toISOString()},
    [now]: {message: 'I do.', sender: dan, timestamp: new Date(now).toISOString()},
  }
  const school = '/apps/MapleHollowSchool'
  const seed = demoWith({
    [`${school}/chats/trip`]: {members: {[nora]: true, [theo]: true, [dan]: true}, thread},
    [`${school}/users/${nora}/notifications/all/-Ozzz`]: {title: 'Dan Okafor', body: 'I do.', chat: 'trip'},
  })
  const {phone} = await openTown(context, {seed})
  const noraPhone = await phone()
  await enter(noraPhone, 'member@example.org')
  await button(noraPhone, 'Messages').press('Enter')
  await noraPhone.getByRole('button').filter({hasText: 'I do.'}).press('Enter')
  await noraPhone.getByText('Theo Lindqvist: ').waitFor({state: 'attached'})
  await noraPhone.getByText('Dan Okafor: ').waitFor({state: 'attached'})
})

test('buttons have unique names that include the state of their menu or sort order', async context => {
  const {phone} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  // The "Write" menu depends on the member's privileges, which have loaded when this button appears.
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
