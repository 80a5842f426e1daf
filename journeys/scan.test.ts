import assert from 'node:assert/strict'
import {mkdtempSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {test} from 'node:test'
import {cameraFilm} from './cameraFilm.ts'
import {enter, openTown, until} from './phone.ts'

const filmOf = (code: string) => cameraFilm(code, join(mkdtempSync(join(tmpdir(), 'vantilo-film-')), 'code.y4m'))

test('a member checks in to a room by its code, is still there after a reload, and checks out', async context => {
  const {ownPhone} = await openTown(context)
  const page = await ownPhone({args: filmOf('{"room":"B12"}')})
  await enter(page, 'member@example.org', 'Fallowmere College')

  await page.getByText('ROOM CHECK-IN').click()
  await page.getByText('B12!').waitFor()
  await page.reload()
  await page.getByText('ROOM CHECK-IN').click()
  await page.getByText('You have been here for').waitFor()
  await page.getByText('Check Out').click()
  // The code is still in view.
  await page.getByText('B12!').waitFor()
})

test('a sign checks a skier in and begins one lap, which lasts until the next day', async context => {
  const {ownPhone, sent} = await openTown(context)
  const page = await ownPhone({args: filmOf('{"signID":"larch-low"}')})
  await enter(page, 'member@example.org')
  await page.getByText('LUNCH').waitFor()
  // The directory keeps the customer's app to its own build.
  await page.evaluate(() => localStorage.setItem('vantilo-databaseAppID', 'ridgecombe'))
  await page.reload()
  const open = () => page.getByText('CHECK IN', {exact: true}).click()

  await open()
  await page.getByText('Your lap is in progress on Old Logging Road').waitFor()
  await page.reload()
  await open()
  await page.getByText('Your lap is in progress on Old Logging Road').waitFor()
  const forms = async () => (await sent('form')).map(({answers}) => answers.map(({answer}) => answer))
  await until(async () => (await forms()).length === 2)
  assert.deepEqual(
    (await forms()).map(answers => answers.includes('Checked in')),
    [false, true],
  )

  await page.clock.setFixedTime(Date.now() + 24 * 60 * 60 * 1000)
  await page.reload()
  await open()
  // The sign is still in view.
  await page.getByText('Your lap is in progress on Old Logging Road').waitFor()
  await until(async () => (await forms()).length === 4)
})
