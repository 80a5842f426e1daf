import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {schoolID} from '../server/seeds/school.ts'
import {demoWith, enter, openTown} from './phone.ts'

test('where the browser can’t share, the app’s link is copied', async context => {
  const seed = demoWith({[`/apps/${schoolID}/content/bannerMessage/buttonItem/type`]: 'button_share_app'})
  const {phone} = await openTown(context, {seed})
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
