import assert from 'node:assert/strict'
import {mkdtempSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {test} from 'node:test'
import {cameraFilm} from './cameraFilm.ts'
import {enter, openTown, until} from './phone.ts'

const filmOf = (code: string) => cameraFilm(code, join(mkdtempSync(join(tmpdir(), 'vantilo-film-')), 'code.y4m'))

test('a member checks in to a room by its QR code, stays checked in after a reload, and checks out', async context => {
  const {ownPhone} = await openTown(context)
  const page = await ownPhone({args: filmOf('{"room":"B12"}')})
  await enter(page, 'member@example.org', 'Fallowmere College')

  await page.getByText('ROOM CHECK-IN').click()
  await page.getByText('B12!').waitFor()
  await page.reload()
  await page.getByText('ROOM CHECK-IN').click()
  await page.getByText('You have been here for').waitFor()
  await page.getByText('Check Out').click()
  // The camera still sees the code.
  await page.getByText('B12!').waitFor()
})

test('scanning a sign checks a skier in and starts one lap, which ends the next day', async context => {
  const {ownPhone, sent} = await openTown(context)
  const page = await ownPhone({args: filmOf('{"signID":"larch-low"}')})
  await enter(page, 'member@example.org')
  await page.getByText('LUNCH').waitFor()
  // The directory doesn't list this customer's app, which has a build of its own.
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
  // The camera still sees the sign.
  await page.getByText('Your lap is in progress on Old Logging Road').waitFor()
  await until(async () => (await forms()).length === 4)
})
