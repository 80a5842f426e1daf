import assert, {ok} from 'node:assert/strict'
import {test} from 'node:test'
import type {Locator, Page} from 'playwright-core'
import type {Json} from '../server/records.ts'
import {button, demoWith, enter, openTown, tallWindow, until} from './phone.ts'

/**
 * The field of a paragraph that was just added. It is found by its focus: while one paragraph is being edited, the
 * others are plain text, but they change a moment too late.
 */
const focusedText = (page: Page) => page.locator('textarea:focus')

const names = Array.from({length: 50}, (_, n) => `Block ${n + 1}`)

test('all edits of a long screen reach its readers, although the first attempt to save was refused', async context => {
  const content = names.map(text => ({type: 'text', text}))
  const seed = demoWith({
    '/apps/MapleHollowSchool/content/allPortals/content/thisWeek': {title: 'This Week', content},
  })
  const {phone, fault} = await openTown(context, {seed})
  const theo = await phone()
  const menuOf = (n: number) => theo.getByRole('button', {name: `Move, copy or delete block ${n + 1},`})
  const texts = () =>
    theo.getByLabel('Text', {exact: true}).evaluateAll(fields => fields.map(each => (each as HTMLInputElement).value))

  await enter(theo, 'admin@example.org')
  await theo.getByRole('button', {name: 'This Week'}).click()
  await theo.getByText('Block 1', {exact: true}).waitFor()
  await button(theo, 'Edit the content').click()
  await theo.getByText('✍️ Edit').click()

  const expected = [...names]
  await theo.getByLabel('Text', {exact: true}).nth(29).fill('Soup at noon')
  await button(theo, 'Done with this text').click()
  expected[29] = 'Soup at noon'

  await menuOf(29).click()
  await button(theo, 'Duplicate').click()
  expected.splice(30, 0, 'Soup at noon')
  await theo.getByLabel('Text', {exact: true}).nth(30).fill('Pie at one')
  await button(theo, 'Done with this text').click()
  expected[30] = 'Pie at one'

  await menuOf(4).click()
  await button(theo, 'Delete this block').click()
  await theo.getByText('Delete', {exact: true}).click()
  expected.splice(4, 1)

  await menuOf(0).focus()
  await theo.keyboard.press('Alt+ArrowDown')
  expected.splice(0, 2, 'Block 2', 'Block 1')

  await button(theo, 'Add below').nth(1).click()
  await button(theo, 'Text').click()
  await focusedText(theo).fill('Between one and three')
  await button(theo, 'Done with this text').click()
  expected.splice(2, 0, 'Between one and three')
  assert.deepEqual(await texts(), expected)

  await button(theo, 'Vantilo AI').click()
  await theo.getByPlaceholder('Describe the changes to make').fill('A list of what to pack')
  await button(theo, 'Make changes').click()
  await button(theo, 'Undo').click()
  await button(theo, 'Close Vantilo AI').click()
  assert.deepEqual(await texts(), expected)

  await fault({write: 'allPortals/content/thisWeek', times: 1})
  await button(theo, 'Done editing').click()
  await theo.getByText('💾 Save').click()
  await theo.getByText("We couldn't save your changes.").waitFor()
  await button(theo, 'OK').click()
  assert.deepEqual(await texts(), expected)
  await theo.goBack()
  await theo.getByText('💾 Save').click()
  await button(theo, 'Edit the content').waitFor()

  const reader = await phone(tallWindow)
  await enter(reader, 'member@example.org')
  await reader.getByRole('button', {name: 'This Week'}).click()
  await reader.getByText('Block 50').waitFor()
  const read = await reader.getByText(/^(Block \d+|Soup at noon|Pie at one|Between one and three)$/).allTextContents()
  assert.deepEqual(read, expected)
})

test('paragraphs stay in the order in which they were added', async context => {
  const {phone} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await theo.getByRole('button', {name: 'This Week'}).click()
  await button(theo, 'Edit the content').click()
  await theo.getByText('✍️ Edit').click()
  const newTexts = names.slice(0, 10)
  for (const text of newTexts) {
    await button(theo, 'Add a block').click()
    await button(theo, 'Text').click()
    await focusedText(theo).fill(text)
    await button(theo, 'Done with this text').click()
  }
  const texts = await theo
    .getByLabel('Text', {exact: true})
    .evaluateAll(fields => fields.map(each => (each as HTMLInputElement).value))
  assert.deepEqual(
    texts.filter(text => newTexts.includes(text)),
    newTexts,
  )
})

test('text and a picture can be added to a new screen before it is created, and members see both', async context => {
  const {phone} = await openTown(context)
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await button(theo, 'Admin').click()
  await theo.getByText('All screens').click()
  await theo.getByText('Make New Screen').click()
  await button(theo, 'Start from Scratch').click()
  await theo.getByLabel('Title').fill('Packing List')
  await theo.getByText('Add Content').click()

  await button(theo, 'Add a block').click()
  await button(theo, 'Text').click()
  await focusedText(theo).fill('Boots, hat, spoon')
  await button(theo, 'Done with this text').click()
  await button(theo, 'Add a block').click()
  await button(theo, 'Image').click()
  const [chooser] = await Promise.all([theo.waitForEvent('filechooser'), button(theo, 'Upload').click()])
  await chooser.setFiles('resources/pictures/envelope.png')
  await theo.getByText('✓ Done').waitFor()
  await theo.goBack()
  await button(theo, 'Create').click()
  await button(theo, 'Add for Everyone').click()
  await button(theo, 'Add as the first portal').click()
  await theo.getByText("This portal has been added to everyone's home screen.").waitFor()

  const reader = await phone()
  await enter(reader, 'member@example.org')
  await reader.getByText('PACKING LIST').click()
  await reader.getByText('Boots, hat, spoon').waitFor()
  await reader.getByAltText('Picture').waitFor()
})

test('going back after adding a data feed keeps the edits or asks whether to save them', async context => {
  const {phone} = await openTown(context)
  const theo = await phone({width: 1280, height: 800})
  await enter(theo, 'admin@example.org')
  await theo.getByRole('button', {name: 'This Week'}).click()
  await button(theo, 'Edit the content').click()
  await theo.getByText('✍️ Edit').click()
  await theo.getByLabel('Text', {exact: true}).first().fill('An evening of work')
  await button(theo, 'Done with this text').click()
  await button(theo, 'Add a block').click()
  await button(theo, 'Advanced').click()
  await button(theo, 'Data Feed').click()
  await button(theo, '✓ Done').click()
  await theo.getByText('Google Sheet connected!').waitFor()

  await theo.goBack()
  const save = theo.getByText('💾 Save')
  const home = theo.getByText('CALENDAR', {exact: true})
  await until(async () => (await save.isVisible()) || (await home.isVisible()))
  if (await save.isVisible()) await save.click()
  else await theo.getByRole('button', {name: 'This Week'}).click()
  await button(theo, 'Edit the content').waitFor()
  await theo.getByText('Good to know').waitFor()
  ok(await theo.getByText('An evening of work').isVisible(), 'The edits were lost without a question')
})

/** Contrast ratio between a field's text and its background, from 1 to 21, by the formula of WCAG. */
const contrastOf = (field: Locator) =>
  field.evaluate(element => {
    const partsOf = (color: string) => (color.match(/[\d.]+/g) ?? []).map(Number)
    const lightness = (color: string) => {
      const [red = 0, green = 0, blue = 0] = partsOf(color).map(part =>
        part / 255 <= 0.03928 ? part / 255 / 12.92 : ((part / 255 + 0.055) / 1.055) ** 2.4,
      )
      return 0.2126 * red + 0.7152 * green + 0.0722 * blue
    }
    let background: Element | null = element
    while (background && partsOf(getComputedStyle(background).backgroundColor)[3] === 0)
      background = background.parentElement
    const [dark = 0, light = 0] = [
      lightness(getComputedStyle(element).color),
      background ? lightness(getComputedStyle(background).backgroundColor) : 1,
    ].sort((a, b) => a - b)
    return (light + 0.05) / (dark + 0.05)
  })

test('text can be read while it is edited on a dark screen', async context => {
  const content: Json[] = [
    {type: 'text_header', text: 'Summer Party'},
    {
      type: 'expandable_list',
      content: [{header: [{type: 'text_header', text: 'How much is it?'}], body: [{type: 'text', text: 'Ten euros'}]}],
    },
  ]
  const seed = demoWith({
    '/apps/MapleHollowSchool/content/allPortals/content/thisWeek': {
      title: 'This Week',
      content,
      backgroundColor: '#10243e',
    },
  })
  const {phone} = await openTown(context, {seed})
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await theo.getByRole('button', {name: 'This Week'}).click()
  await button(theo, 'Edit the content').click()
  await theo.getByText('✍️ Edit').click()

  const heading = theo.getByLabel('Heading', {exact: true}).first()
  await heading.click()
  await button(theo, 'Done with this text').waitFor()
  ok((await contrastOf(heading)) > 3, 'The heading can’t be read while it is edited')
  await button(theo, 'Done with this text').click()

  await button(theo, 'Accordion list').click()
  await button(theo, 'Add an Expandable Item').waitFor()
  for (const [label, text] of [
    ['Heading', 'How much is it?'],
    ['Text', 'Ten euros'],
  ] as const) {
    const fields = theo.getByLabel(label, {exact: true})
    const texts = await fields.evaluateAll(all => all.map(field => (field as HTMLTextAreaElement).value))
    ok((await contrastOf(fields.nth(texts.indexOf(text)))) > 3, `"${text}" can't be seen in its editor`)
  }
})

test('a new list row gets the focus only when it is added, not when the list is opened again', async context => {
  const accordion = {type: 'expandable_list', content: [{header: [{type: 'text_header'}], body: [{type: 'text'}]}]}
  const content: Json[] = [accordion, {type: 'link_list', rows: [{title: 'Menu', url: 'example.org'}]}]
  const seed = demoWith({
    '/apps/MapleHollowSchool/content/allPortals/content/thisWeek': {title: 'This Week', content},
  })
  const {phone} = await openTown(context, {seed})
  const theo = await phone()
  await enter(theo, 'admin@example.org')
  await theo.getByRole('button', {name: 'This Week'}).click()
  await button(theo, 'Edit the content').click()
  await theo.getByText('✍️ Edit').click()
  for (const [list, add] of [
    ['Accordion list', 'Add an Expandable Item'],
    ['Link list', 'Add a Link'],
  ] as const) {
    await button(theo, list).click()
    await button(theo, add).click()
    const field = theo.locator('textarea:focus, input:focus')
    await field.waitFor()
    await button(theo, '✓ Done').first().click()
    await button(theo, list).click()
    await button(theo, add).waitFor()
    assert.equal(await field.count(), 0, `${list}: a row has the focus again`)
    await button(theo, '✓ Done').first().click()
  }
})
