import {test} from 'node:test'
import {button, enter, openTown} from './phone.ts'

test('an admin filters the activity by classroom, and corrects the name of a child there', async context => {
  const {phone} = await openTown(context)
  const priya = await phone()
  await enter(priya, 'priya@example.org', 'Otter Creek Elementary')
  await button(priya, 'Admin').click()
  await button(priya, 'Classroom activity').click()
  await priya.getByText('poured without spilling a drop').waitFor()

  await priya.getByRole('radio', {name: 'Herons'}).click()
  await priya.getByText('shared out forty-one grapes').waitFor()
  await priya.getByText('poured without spilling a drop').waitFor({state: 'detached'})
  await priya.getByPlaceholder('Search posts').fill('GRAPES')
  await priya.getByText('finished the').waitFor({state: 'detached'})
  await priya.getByRole('link', {name: 'Mei Huang'}).click()
  await button(priya, 'Edit').click()
  await priya.getByLabel('First Name').fill('May')
  await button(priya, 'Save').click()
  await priya.getByText('May Huang').filter({visible: true}).first().waitFor()
  await button(priya, 'Go back').last().click()
  await priya.getByRole('link', {name: 'May Huang'}).waitFor()
})

test('a parent reads about their child and a lesson, even if the classrooms can’t be loaded', async context => {
  const {phone, fault} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org', 'Otter Creek Elementary')
  await button(nora, 'Messages').click()
  await nora.getByText('Jonah Whitfield', {exact: true}).last().click()
  await nora.getByRole('link', {name: 'Pouring Water'}).click()
  await nora.getByText('It steadies the hand for writing.').waitFor()

  await button(nora, 'Go back').click()
  await button(nora, 'Go back').click()
  await fault({endpoint: 'wf-fetch-own-classrooms', status: 500, times: 9})
  await nora.getByText('Ivy Whitfield', {exact: true}).last().click()
  await nora.getByText('and has questions about the last centimetre').waitFor()
})
