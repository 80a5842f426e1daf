import {equal, notEqual} from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {schoolID} from '../server/seeds/school.ts'
import {openBillForTess} from './openAdmin.ts'
import {button, demoWith, enter, openTown, tallWindow} from './phone.ts'

async function signUp(page: Page, name: string, email: string, phoneNumber?: string) {
  await page.getByText('join an app').click()
  await page.getByText('Maple Hollow School').click()
  await page.getByRole('button', {name: 'Create account'}).click()
  await page.getByRole('button', {name: 'Parent'}).click()
  await page.getByLabel('Your Full Name').fill(name)
  if (phoneNumber) await page.getByLabel('Phone Number').fill(phoneNumber)
  await page.getByLabel('Email Address').fill(email)
  await page.getByLabel('Password').fill('maplehollow')
  await page.getByRole('button', {name: 'Sign up'}).click()
  await page.getByRole('button', {name: 'Begin!'}).click()
}

test('names of several words stay complete, also when an admin corrects one letter', async context => {
  const {phone} = await openTown(context)
  await signUp(await phone(), 'Ana María García Lopes', 'ana@example.org')

  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'All members').click()
  const row = marisol.getByRole('button').filter({hasText: 'ana@example.org'})
  await row.getByText('Ana María García Lopes').waitFor()
  await row.click()
  await marisol.getByLabel('Name', {exact: true}).fill('Ana María García López')
  await button(marisol, 'Save name').click()
  await button(marisol, 'Go back').last().click()
  await row.getByText('Ana María García López').waitFor()
})

test('people with foreign phone numbers can sign up', async context => {
  const {phone} = await openTown(context)
  const numbers = ['+86 138 0013 8000', '+49 1512 3456789', '+55 11 91234-5678']
  for (const [n, number] of numbers.entries()) {
    const june = await phone()
    await signUp(june, 'June Park', `june${n}@example.org`, number)
    await june.getByText('REPORT AN ABSENCE').waitFor()
    await june.close()
  }
})

test('a service fee of 2,9 % is never stored as 2 %', async context => {
  const {phone} = await openTown(context)
  const priya = await phone()
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  const fee = priya.getByLabel('Fee Percentage:')
  const open = async () => {
    await button(priya, 'Admin').click()
    await button(priya, 'Settings & dashboard').click()
    await priya.getByText('Fee Structure').click()
    await fee.waitFor()
  }
  await open()
  const before = Number(await fee.inputValue())
  await fee.fill('')
  await fee.pressSequentially('2,9')
  const save = button(priya, 'Save Settings')
  const response = priya.waitForResponse(/service-fees-and-discounts/, {timeout: 3000}).catch(() => null)
  if (await save.isEnabled()) await save.click()
  const wasSaved = (await response) !== null

  await priya.reload()
  await open()
  notEqual(Number(await fee.inputValue()), 2)
  equal(Number(await fee.inputValue()), wasSaved ? 2.9 : before)
})

const people = [
  {firstName: 'José', lastName: 'Álvarez', typed: ['jose', 'José', 'alvarez', 'jose a']},
  // Some keyboards and pasted lists write the accent as a separate character.
  {firstName: 'Rene\u0301e', lastName: 'Groß', typed: ['Renée', 'gross']},
  {firstName: 'İpek', lastName: 'Đặng', typed: ['ipek', 'dang']},
]

test('the member search ignores accents', async context => {
  const members = people.map(({firstName, lastName}, n) => [
    `/apps/${schoolID}/users/abroad${n}`,
    {firstName, lastName, email: `abroad${n}@example.org`, type: 'parent'},
  ])
  const {phone} = await openTown(context, {seed: demoWith(Object.fromEntries(members))})
  const marisol = await phone()
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'All members').click()
  const search = marisol.getByPlaceholder('Search by name or email')
  for (const [n, {typed}] of people.entries()) {
    for (const text of typed) {
      await search.fill('nobody at all')
      await marisol.getByText('Nobody found').waitFor()
      await search.fill(text)
      await marisol.getByText(`abroad${n}@example.org`).waitFor()
    }
  }
})

/** Enough apps for the directory to show its search field. The names have typographic apostrophes and accents. */
const names = ['St. Mary’s Parish', 'École du Lac', 'Żółw Climbing', 'Birch Choir', 'Elm Town', 'Oak Club']
const manyApps = demoWith(
  Object.fromEntries(
    names.map((name, n) => [`/appsMetadata/search${n}`, {name, communityType: 'other', public: true}]),
  ),
)

test('the app search ignores accents and typographic apostrophes', async context => {
  const {phone} = await openTown(context, {seed: manyApps})
  const visitor = await phone()
  await visitor.getByText('join an app').click()
  const search = visitor.getByPlaceholder('Search')
  for (const [typed, name] of [
    ["st. mary's", 'St. Mary’s Parish'],
    ['ecole du lac', 'École du Lac'],
  ] as const) {
    await search.fill(typed)
    await visitor.getByText('Maple Hollow School').waitFor({state: 'detached'})
    await visitor.getByText(name).waitFor({timeout: 3000})
  }
})

/**
 * Imitates a browser that translates the page: replaces the text nodes, also those added later, by elements of its own.
 */
function translatePage() {
  const untranslated = '[translate=no], .notranslate, font, script, style, svg, textarea'
  const translate = (root: Node) => {
    const texts = document.createTreeWalker(root, NodeFilter.SHOW_TEXT)
    const textNodes: Node[] = root.nodeType === Node.TEXT_NODE ? [root] : []
    while (texts.nextNode()) textNodes.push(texts.currentNode)
    for (const text of textNodes) {
      if (!text.nodeValue?.trim() || !text.parentElement || text.parentElement.closest(untranslated)) continue
      const [outer, inner] = [document.createElement('font'), document.createElement('font')]
      inner.textContent = text.nodeValue
      outer.append(inner)
      text.parentElement.replaceChild(outer, text)
    }
  }
  new MutationObserver(changes => {
    for (const {type, target, addedNodes} of changes) {
      for (const node of type === 'characterData' ? [target] : addedNodes) translate(node)
    }
  }).observe(document, {childList: true, subtree: true, characterData: true})
}

/** Reloads a page and translates it. Only for pages from `ownPhone`: other tests reuse those from `phone`. */
async function translated(page: Page) {
  await page.addInitScript(translatePage)
  await page.reload()
  return page
}

test('on a translated page, the recipients of a message are updated', async context => {
  const {ownPhone} = await openTown(context)
  const admin = await translated(await ownPhone())
  await enter(admin, 'admin@example.org')
  await button(admin, 'Admin').click()
  await button(admin, 'Send notification').click()
  await admin.getByText('Your message will send to everyone').waitFor()
  await button(admin, 'Limit Recipients').click()
  await admin.getByRole('checkbox', {name: 'Limit to specific groups'}).click()
  await admin.getByText('Your message will only send to users in the selected groups').waitFor()
  equal(await admin.getByText('Your message will send to everyone').count(), 0)
})

test('on a translated page, the total of a bill is updated', async context => {
  const {ownPhone} = await openTown(context)
  const priya = await translated(await ownPhone({viewport: tallWindow}))
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await openBillForTess(priya)
  await button(priya, 'Add Item').click()
  await button(priya, 'Add Custom Item').click()
  await priya.getByLabel('Description', {exact: true}).fill('Trip')
  await priya.getByLabel('Amount').fill('1500')
  await priya.getByText('$1500.00', {exact: true}).filter({visible: true}).first().waitFor()
  await priya.getByLabel('Amount').fill('150')
  // The item's amount, and the total below it.
  await priya.getByText('$150.00', {exact: true}).nth(1).waitFor()
})

test('on a translated page, an edited text with a link is updated', async context => {
  const content = [{type: 'text', text: 'Call {{p:555-123-4567}} or come to the office'}]
  const seed = demoWith({[`/apps/${schoolID}/content/allPortals/content/thisWeek`]: {title: 'This Week', content}})
  const {ownPhone} = await openTown(context, {seed})
  const admin = await translated(await ownPhone())
  await enter(admin, 'admin@example.org')
  await admin.getByRole('button', {name: 'This Week'}).click()
  await admin.getByText('or come to the office').waitFor()
  await button(admin, 'Edit the content').click()
  await admin.getByText('✍️ Edit').click()
  await admin.getByLabel('Text', {exact: true}).fill('Write to {{e:office@example.org}}')
  await button(admin, 'Done with this text').click()
  await button(admin, 'Done editing').click()
  await admin.getByText('💾 Save').click()
  await admin.getByText('Write to').waitFor()
  equal(await admin.getByText('or come to the office').count(), 0)
})
