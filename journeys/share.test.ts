import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {Tree} from '../server/database/tree.ts'
import demo from '../server/seeds/demo.ts'
import {schoolID} from '../server/seeds/school.ts'
import {enter, openTown} from './phone.ts'

test('where a browser can’t share, a member gets the app’s link copied', async context => {
  const records = new Tree()
  records.update({'/': demo.records})
  records.update({[`/apps/${schoolID}/content/bannerMessage/buttonItem/type`]: 'button_share_app'})
  const {phone} = await openTown(context, {seed: {...demo, records: records.get('/')}})
  const page = await phone()
  await enter(page, 'member@example.org')

  await page.getByRole('button', {name: 'I can help'}).click()
  await page.getByText('Copied, ready to paste').waitFor()
  const copied = page.getByText(`?app=${schoolID}&openAppStore=true`)
  const link = await copied.innerText()
  await page.getByText('OK').click()
  await page.getByRole('button', {name: 'Close'}).click()
  await page.getByPlaceholder('Search').press('ControlOrMeta+v')
  equal(await page.getByPlaceholder('Search').inputValue(), link)
})
