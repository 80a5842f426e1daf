import {equal} from 'node:assert/strict'
import {test} from 'node:test'
import {schoolID} from '../server/seeds/school.ts'
import {demoWith, enter, openTown} from './phone.ts'

test('where the browser can’t share, the app’s link is copied', async context => {
  // In this test, the banner's button "I can help" shares the app.
  const seed = demoWith({[`/apps/${schoolID}/content/bannerMessage/buttonItem/type`]: 'button_share_app'})
  const {phone} = await openTown(context, {seed})
  const nora = await phone()
  await enter(nora, 'member@example.org')

  await nora.getByRole('button', {name: 'I can help'}).click()
  await nora.getByText('Copied, ready to paste').waitFor()
  const copied = nora.getByText(`?app=${schoolID}&openAppStore=true`)
  const link = await copied.innerText()
  await nora.getByText('OK').click()
  await nora.getByRole('button', {name: 'Close'}).click()
  await nora.getByPlaceholder('Search').press('ControlOrMeta+v')
  equal(await nora.getByPlaceholder('Search').inputValue(), link)
})
