import {match} from 'node:assert/strict'
import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('a member reads a screen of the school: questions unfold, a list is searched, a document opens', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByRole('button', {name: 'Family Guide'}).click()
  await page.getByText('Welcome, Nora!').waitFor()

  await page.getByText('What if my child is ill?').click()
  await page.getByText('Two days without a fever').waitFor()
  await page.getByText('Can the dog come too?').click()
  await page.getByText('To the gate always').waitFor()
  await page.getByText('Two days without a fever').waitFor({state: 'detached'})

  await page.getByText('Filter & Search').click()
  await page.getByText('Priya Raman, Teacher').waitFor()
  await page.getByLabel('Role').fill('kitch')
  await page.getByText('Priya Raman, Teacher').waitFor({state: 'detached'})
  await page.getByText('Bea Sorensen, Kitchen').waitFor()

  await page.getByText('The guide on paper').click()
  match((await page.getByTitle('Web page').getAttribute('src')) ?? '', /guide\.pdf\?alt=media&token=/)
})
