import assert from 'node:assert/strict'
import {test} from 'node:test'
import {Tree} from '../server/database/tree.ts'
import demo from '../server/seeds/demo.ts'
import {enter, openTown} from './phone.ts'

const names = Array.from({length: 50}, (_, n) => `Block ${n + 1}`)

/** The demo, with a screen of fifty texts. */
function seedWithLongScreen() {
  const tree = new Tree()
  const content = names.map(text => ({type: 'text', text}))
  tree.update({'/': demo.records})
  tree.update({'/apps/MapleHollowSchool/content/allPortals/content/thisWeek': {title: 'This Week', content}})
  return {...demo, records: tree.get('/')}
}

test('an admin changes a long screen, tries again after a refusal, and a member reads exactly that', async context => {
  const {phone, server} = await openTown(context, {seed: seedWithLongScreen()})
  const page = await phone()
  const button = (name: string) => page.getByRole('button', {name, exact: true})
  const menuOf = (n: number) => button('Move, copy or delete').nth(n)
  const texts = () =>
    page.getByLabel('Text', {exact: true}).evaluateAll(fields => fields.map(each => (each as HTMLInputElement).value))

  await enter(page, 'admin@example.org')
  await page.getByRole('button', {name: 'This Week'}).click()
  await page.getByText('Block 1', {exact: true}).waitFor()
  await button('Edit the content').click()
  await page.getByText('✍️ Edit').click()

  const expected = [...names]
  await page.getByLabel('Text', {exact: true}).nth(29).fill('Soup at noon')
  await button('Done with this text').click()
  expected[29] = 'Soup at noon'

  await menuOf(29).click()
  await button('Duplicate').click()
  expected.splice(30, 0, 'Soup at noon')
  await page.getByLabel('Text', {exact: true}).nth(30).fill('Pie at one')
  await button('Done with this text').click()
  expected[30] = 'Pie at one'

  await menuOf(4).click()
  await button('Delete this block').click()
  await page.getByText('Delete', {exact: true}).click()
  expected.splice(4, 1)

  await menuOf(0).focus()
  await page.keyboard.press('Alt+ArrowDown')
  expected.splice(0, 2, 'Block 2', 'Block 1')

  await button('Add below').nth(1).click()
  await button('Text').click()
  await page.getByPlaceholder('Type here...').fill('Between one and three')
  await button('Done with this text').click()
  expected.splice(2, 0, 'Between one and three')
  assert.deepEqual(await texts(), expected)

  await button('Vantilo AI').click()
  await page.getByPlaceholder('Describe the changes to make').fill('A list of what to pack')
  await button('Make changes').click()
  await button('Undo').click()
  await button('Close Vantilo AI').click()
  assert.deepEqual(await texts(), expected)

  const fault = {write: 'allPortals/content/thisWeek', times: 1}
  await fetch(`${server.origin}/local/fault`, {method: 'POST', body: JSON.stringify(fault)})
  await button('Done editing').click()
  await page.getByText('💾 Save').click()
  await page.getByText("We couldn't save your changes.").waitFor()
  await button('OK').click()
  assert.deepEqual(await texts(), expected)
  await page.goBack()
  await page.getByText('💾 Save').click()
  await button('Edit the content').waitFor()

  const reader = await phone({width: 400, height: 4000})
  await enter(reader, 'member@example.org')
  await reader.getByRole('button', {name: 'This Week'}).click()
  await reader.getByText('Block 50').waitFor()
  const read = await reader.getByText(/^(Block \d+|Soup at noon|Pie at one|Between one and three)$/).allTextContents()
  assert.deepEqual(read, expected)
})

test('a new screen is written and gets a picture before it exists; everybody finds both', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  const button = (name: string) => page.getByRole('button', {name, exact: true})
  await enter(page, 'admin@example.org')
  await button('Admin').click()
  await page.getByText('All screens').click()
  await page.getByText('Make New Screen').click()
  await button('Start from Scratch').click()
  await page.getByLabel('Title').fill('Packing List')
  await page.getByText('Add Content').click()

  await button('Add a block').click()
  await button('Text').click()
  await page.getByPlaceholder('Type here...').fill('Boots, hat, spoon')
  await button('Done with this text').click()
  await button('Add a block').click()
  await button('Image').click()
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button('Upload').click()])
  await chooser.setFiles('resources/pictures/envelope.png')
  await page.getByText('✓ Done').waitFor()
  await page.goBack()
  await button('Create').click()
  await button('Add for Everyone').click()
  await button('Add as the first portal').click()
  await page.getByText("This portal has been added to everyone's home screen.").waitFor()

  const reader = await phone()
  await enter(reader, 'member@example.org')
  await reader.getByText('PACKING LIST').click()
  await reader.getByText('Boots, hat, spoon').waitFor()
  await reader.getByAltText('Picture').waitFor()
})
