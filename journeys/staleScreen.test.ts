import {test} from 'node:test'
import type {Page} from 'playwright-core'
import {button, enter, openTown, tallWindow, until} from './phone.ts'

const [hello, game, end] = ['Dear members', 'Kick-off is at three on Sunday', 'See you there']

const openEditor = async (page: Page) => {
  await button(page, 'Edit the content').click()
  await page.getByText('✍️ Edit').click()
}
const editText = async (page: Page, line: number, text: string) => {
  await page.getByLabel('Text', {exact: true}).nth(line).fill(text)
  await button(page, 'Done with this text').click()
}
const save = async (page: Page) => {
  await button(page, 'Done editing').click()
  await page.getByText('💾 Save').click()
  await button(page, 'Edit the content').waitFor()
}
/** Opens a screen again and again until it shows all texts, since a saved change may take a moment to arrive. */
const untilReadable = (page: Page, screen: string, texts: string[]) =>
  until(async () => {
    await page.getByRole('button', {name: screen}).click()
    await page.getByText(texts[0] as string).waitFor()
    const counts = await Promise.all(texts.map(text => page.getByText(text).count()))
    await page.getByRole('button', {name: 'Back'}).click()
    return counts.every(count => count > 0)
  })

test('saving from a screen that stayed open reverts no changes from another device', async context => {
  const {phone} = await openTown(context)
  const [theoPhone, theoLaptop, reader] = [await phone(tallWindow), await phone(tallWindow), await phone(tallWindow)]
  await enter(reader, 'member@example.org')
  await Promise.all(
    [theoPhone, theoLaptop].map(async page => {
      await enter(page, 'admin@example.org')
      await page.getByRole('button', {name: 'This Week'}).click()
      await button(page, 'Edit the content').waitFor()
    }),
  )
  await openEditor(theoLaptop)
  await editText(theoLaptop, 1, game)
  await save(theoLaptop)
  await untilReadable(reader, 'This Week', ['Good to know', game])

  await openEditor(theoPhone)
  await theoPhone.getByText(game).waitFor()
  await editText(theoPhone, 0, hello)
  // From here on, the editor is open on both devices.
  await openEditor(theoLaptop)
  await editText(theoLaptop, 1, `${game}. ${end}`)
  await save(theoLaptop)
  await untilReadable(reader, 'This Week', ['Good to know', end])
  await save(theoPhone)
  await theoPhone.getByText(end).waitFor()
  await untilReadable(reader, 'This Week', ['Good to know', hello, end])
})

test('renaming a screen reverts no changes that a colleague made to its content', async context => {
  const {phone} = await openTown(context)
  const [admin, colleague, reader] = [await phone(), await phone(), await phone(tallWindow)]
  await enter(admin, 'admin@example.org')
  await button(admin, 'Admin').click()
  await admin.getByText('All screens').click()
  await admin.getByText('This Week', {exact: true}).last().click()
  await button(admin, 'Edit Content').waitFor()

  await enter(colleague, 'creator@example.org')
  await colleague.getByRole('button', {name: 'This Week'}).click()
  await openEditor(colleague)
  await editText(colleague, 1, game)
  await save(colleague)
  await enter(reader, 'member@example.org')
  await untilReadable(reader, 'This Week', ['Good to know', game])

  await button(admin, 'Edit Content').click()
  await button(admin, 'Done editing').click()
  await admin.getByLabel('Title').fill('Our Week')
  await button(admin, 'Save Changes').click()
  await admin.getByText('The screen has been updated.').waitFor()
  await reader.reload()
  await untilReadable(reader, 'Our Week', ['Good to know', game])
})

test('a form keeps the name that a colleague gives it while its questions are being edited', async context => {
  const {phone} = await openTown(context)
  const [marisol, theo, member] = [await phone(tallWindow), await phone(tallWindow), await phone(tallWindow)]
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'I can help').click()
  await openEditor(marisol)
  await marisol.getByPlaceholder('Enter question to ask').first().fill('Which street?')

  await enter(theo, 'admin@example.org')
  await button(theo, 'I can help').click()
  await button(theo, 'Edit this screen').click()
  await theo.getByLabel('Title').fill('Spring Clean-up')
  await button(theo, 'Save Changes').click()
  await theo.getByText('The screen has been updated.').waitFor()
  await save(marisol)

  await enter(member, 'member@example.org')
  await untilReadable(member, 'I can help', ['What would you enjoy?', 'Which street?'])
  await member.getByRole('button', {name: 'I can help'}).click()
  await member.getByRole('heading', {name: 'Spring Clean-up'}).waitFor()
})
