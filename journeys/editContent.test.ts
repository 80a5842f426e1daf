import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, demoWith, enter, openTown} from './phone.ts'

/** A new paragraph has the focus. For a moment, the others are still fields as well. */
const openText = (page: Page) => page.locator('textarea:focus')

const names = Array.from({length: 50}, (_, n) => `Block ${n + 1}`)

test('an admin changes a long screen, tries again after a refusal, and a member reads exactly that', async context => {
  const content = names.map(text => ({type: 'text', text}))
  const seed = demoWith({
    '/apps/MapleHollowSchool/content/allPortals/content/thisWeek': {title: 'This Week', content},
  })
  const {phone, fault} = await openTown(context, {seed})
  const page = await phone()
  const menuOf = (n: number) => button(page, 'Move, copy or delete').nth(n)
  const texts = () =>
    page.getByLabel('Text', {exact: true}).evaluateAll(fields => fields.map(each => (each as HTMLInputElement).value))

  await enter(page, 'admin@example.org')
  await page.getByRole('button', {name: 'This Week'}).click()
  await page.getByText('Block 1', {exact: true}).waitFor()
  await button(page, 'Edit the content').click()
  await page.getByText('✍️ Edit').click()

  const expected = [...names]
  await page.getByLabel('Text', {exact: true}).nth(29).fill('Soup at noon')
  await button(page, 'Done with this text').click()
  expected[29] = 'Soup at noon'

  await menuOf(29).click()
  await button(page, 'Duplicate').click()
  expected.splice(30, 0, 'Soup at noon')
  await page.getByLabel('Text', {exact: true}).nth(30).fill('Pie at one')
  await button(page, 'Done with this text').click()
  expected[30] = 'Pie at one'

  await menuOf(4).click()
  await button(page, 'Delete this block').click()
  await page.getByText('Delete', {exact: true}).click()
  expected.splice(4, 1)

  await menuOf(0).focus()
  await page.keyboard.press('Alt+ArrowDown')
  expected.splice(0, 2, 'Block 2', 'Block 1')

  await button(page, 'Add below').nth(1).click()
  await button(page, 'Text').click()
  await openText(page).fill('Between one and three')
  await button(page, 'Done with this text').click()
  expected.splice(2, 0, 'Between one and three')
  assert.deepEqual(await texts(), expected)

  await button(page, 'Vantilo AI').click()
  await page.getByPlaceholder('Describe the changes to make').fill('A list of what to pack')
  await button(page, 'Make changes').click()
  await button(page, 'Undo').click()
  await button(page, 'Close Vantilo AI').click()
  assert.deepEqual(await texts(), expected)

  await fault({write: 'allPortals/content/thisWeek', times: 1})
  await button(page, 'Done editing').click()
  await page.getByText('💾 Save').click()
  await page.getByText("We couldn't save your changes.").waitFor()
  await button(page, 'OK').click()
  assert.deepEqual(await texts(), expected)
  await page.goBack()
  await page.getByText('💾 Save').click()
  await button(page, 'Edit the content').waitFor()

  const reader = await phone({width: 400, height: 4000})
  await enter(reader, 'member@example.org')
  await reader.getByRole('button', {name: 'This Week'}).click()
  await reader.getByText('Block 50').waitFor()
  const read = await reader.getByText(/^(Block \d+|Soup at noon|Pie at one|Between one and three)$/).allTextContents()
  assert.deepEqual(read, expected)
})

test('paragraphs that are added one after the other stand in their order', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await page.getByRole('button', {name: 'This Week'}).click()
  await button(page, 'Edit the content').click()
  await page.getByText('✍️ Edit').click()
  const added = names.slice(0, 10)
  for (const text of added) {
    await button(page, 'Add a block').click()
    await button(page, 'Text').click()
    await openText(page).fill(text)
    await button(page, 'Done with this text').click()
  }
  const texts = await page
    .getByLabel('Text', {exact: true})
    .evaluateAll(fields => fields.map(each => (each as HTMLInputElement).value))
  assert.deepEqual(
    texts.filter(text => added.includes(text)),
    added,
  )
})

test('a new screen is written and gets a picture before it exists; everybody finds both', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'admin@example.org')
  await button(page, 'Admin').click()
  await page.getByText('All screens').click()
  await page.getByText('Make New Screen').click()
  await button(page, 'Start from Scratch').click()
  await page.getByLabel('Title').fill('Packing List')
  await page.getByText('Add Content').click()

  await button(page, 'Add a block').click()
  await button(page, 'Text').click()
  await openText(page).fill('Boots, hat, spoon')
  await button(page, 'Done with this text').click()
  await button(page, 'Add a block').click()
  await button(page, 'Image').click()
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, 'Upload').click()])
  await chooser.setFiles('resources/pictures/envelope.png')
  await page.getByText('✓ Done').waitFor()
  await page.goBack()
  await button(page, 'Create').click()
  await button(page, 'Add for Everyone').click()
  await button(page, 'Add as the first portal').click()
  await page.getByText("This portal has been added to everyone's home screen.").waitFor()

  const reader = await phone()
  await enter(reader, 'member@example.org')
  await reader.getByText('PACKING LIST').click()
  await reader.getByText('Boots, hat, spoon').waitFor()
  await reader.getByAltText('Picture').waitFor()
})
