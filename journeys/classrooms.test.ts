import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('an admin filters the activity by classroom, and corrects the name of a child there', async context => {
  const {phone} = await openTown(context)
  const page = await phone()
  await enter(page, 'priya@example.org', 'Otter Creek Elementary')
  await button(page, 'Admin').click()
  await button(page, 'Classroom activity').click()
  await page.getByText('poured without spilling a drop').waitFor()

  await page.getByRole('radio', {name: 'Herons'}).click()
  await page.getByText('shared out forty-one grapes').waitFor()
  await page.getByText('poured without spilling a drop').waitFor({state: 'detached'})
  await page.getByPlaceholder('Search posts').fill('GRAPES')
  await page.getByText('finished the').waitFor({state: 'detached'})
  await page.getByRole('link', {name: 'Mei Huang'}).click()
  await button(page, 'Edit').click()
  await page.getByLabel('First Name').fill('May')
  await button(page, 'Save').click()
  await page.getByText('May Huang').filter({visible: true}).first().waitFor()
  await button(page, 'Go back').last().click()
  await page.getByRole('link', {name: 'May Huang'}).waitFor()
})

test('a parent reads about their child and a lesson, even if the classrooms can’t be loaded', async context => {
  const {phone, fault} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org', 'Otter Creek Elementary')
  await button(page, 'Messages').click()
  await page.getByText('Jonah Whitfield', {exact: true}).last().click()
  await page.getByRole('link', {name: 'Pouring Water'}).click()
  await page.getByText('It steadies the hand for writing.').waitFor()

  await button(page, 'Go back').click()
  await button(page, 'Go back').click()
  await fault({endpoint: 'wf-fetch-own-classrooms', status: 500, times: 9})
  await page.getByText('Ivy Whitfield', {exact: true}).last().click()
  await page.getByText('and has questions about the last centimetre').waitFor()
})
