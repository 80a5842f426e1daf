import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {these, uidOf} from '../server/seeds/people.ts'
import {button, demoWith, enter, openTown, until} from './phone.ts'

test('an app’s only admin is warned before removing her own privileges or account', async context => {
  const {phone} = await openTown(context)
  const lucia = await phone()
  await enter(lucia, 'lucia@example.org', 'Old Mill Players')
  await button(lucia, 'Admin').click()
  await button(lucia, 'All members').click()
  await lucia.getByText('Lucía Ferrer').click()
  await lucia.getByRole('checkbox', {name: 'All superpowers', checked: true}).click()
  const question = lucia.getByText('Give up your own key?')
  const warning = lucia.getByText(/Only you have the superpower "All members"/)
  await question.waitFor()
  await warning.waitFor()
  // The dialog ignores keys until its opening animation has ended.
  await until(async () => {
    await lucia.keyboard.press('Escape')
    return (await question.count()) === 0
  })
  await lucia.getByRole('checkbox', {name: 'All superpowers', checked: true}).waitFor()
  await button(lucia, 'Delete Member').click()
  await warning.waitFor()
  await button(lucia, '✋ Cancel').click()

  await lucia.reload()
  await button(lucia, 'Admin').click()
  await button(lucia, 'All members').waitFor()
})

test('an editor of a single screen can’t read internal notes about members', async context => {
  const note = 'Only her grandmother may collect Jonah'
  const app = '/apps/MapleHollowSchool'
  const seed = demoWith({
    // The path that an older server used. The server moves the note when it starts.
    [`/memberRecords/MapleHollowSchool/${uidOf('nora')}/internalAdminNote`]: note,
    // `these` returns people as the database stores them: {uid: true}.
    [`${app}/content/allPortals/admins/board/editors`]: these('dan'),
  })
  const {phone} = await openTown(context, {seed})
  const dan = await phone()
  await enter(dan, 'dan@example.org')
  await dan.getByText('SCHOOL BOARD').click()
  await button(dan, 'Members').click()
  await dan.getByText('Nora Whitfield', {exact: true}).filter({visible: true}).last().click()
  await dan.getByRole('checkbox', {name: 'All superpowers', disabled: true}).waitFor()
  const fields = dan.locator('textarea, input')
  const texts = await fields.evaluateAll(all => all.map(field => (field as HTMLInputElement).value))
  equal(`${texts} ${await dan.locator('body').innerText()}`.includes(note), false)
})
