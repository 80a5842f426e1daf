import assert from 'node:assert/strict'
import {mkdtempSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {test} from 'node:test'
import {fakeCameraArgs} from './fakeCameraArgs.ts'
import {enter, openTown, until} from './phone.ts'

/** Arguments for a browser whose camera sees this QR code. */
const cameraShowing = (code: string) =>
  fakeCameraArgs(code, join(mkdtempSync(join(tmpdir(), 'vantilo-film-')), 'code.y4m'))

test('a member checks in to a room by its QR code, stays checked in after a reload, and checks out', async context => {
  const {ownPhone} = await openTown(context)
  // No other test reuses the page of `ownPhone`, so its browser may have a special camera.
  const nora = await ownPhone({args: cameraShowing('{"room":"B12"}')})
  await enter(nora, 'member@example.org', 'Fallowmere College')

  await nora.getByText('ROOM CHECK-IN').click()
  await nora.getByText('B12!').waitFor()
  await nora.reload()
  await nora.getByText('ROOM CHECK-IN').click()
  await nora.getByText('You have been here for').waitFor()
  await nora.getByText('Check Out').click()
  // The camera still sees the code, so she is checked in again.
  await nora.getByText('B12!').waitFor()
})

test('scanning a sign checks a skier in and starts one lap, which ends the next day', async context => {
  const {ownPhone, sent} = await openTown(context)
  const nora = await ownPhone({args: cameraShowing('{"signID":"larch-low"}')})
  await enter(nora, 'member@example.org')
  await nora.getByText('LUNCH').waitFor()
  // Opens the ski resort's app, which isn't listed in the directory (`hideInVantilo`).
  await nora.evaluate(() => localStorage.setItem('vantilo-databaseAppID', 'ridgecombe'))
  await nora.reload()
  const open = () => nora.getByText('CHECK IN', {exact: true}).click()

  await open()
  await nora.getByText('Your lap is in progress on Old Logging Road').waitFor()
  await nora.reload()
  await open()
  await nora.getByText('Your lap is in progress on Old Logging Road').waitFor()
  const forms = async () => (await sent('form')).map(({answers}) => answers.map(({answer}) => answer))
  // One form reports the start of the lap, the other one the check-in.
  await until(async () => (await forms()).length === 2)
  assert.deepEqual(
    (await forms()).map(answers => answers.includes('Checked in')),
    [false, true],
  )

  await nora.clock.setFixedTime(Date.now() + 24 * 60 * 60 * 1000)
  await nora.reload()
  await open()
  // The camera still sees the sign, so a new lap starts.
  await nora.getByText('Your lap is in progress on Old Logging Road').waitFor()
  await until(async () => (await forms()).length === 4)
})
