import {mkdtempSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {test} from 'node:test'
import {cameraFilm} from './cameraFilm.ts'
import {enter, openTown} from './phone.ts'

test('a member checks in to a room by its code, is still there after a reload, and checks out', async context => {
  const film = join(mkdtempSync(join(tmpdir(), 'vantilo-film-')), 'room.y4m')
  const {phone} = await openTown(context, {}, cameraFilm('{"room":"B12"}', film))
  const page = await phone()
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
