import assert from 'node:assert/strict'
import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('who books a time gets one place, also when the answers needed a second try', async context => {
  const {phone, server} = await openTown(context)
  const page = await phone()
  await enter(page, 'lucia@example.org', 'Fallowmere')
  const open = () => page.getByText('BOOK A TEST').click()

  await open()
  await page.getByLabel('Time Slot').click()
  assert.equal(await page.getByText('Monday, 9 am').count(), 0)
  await page.getByText('Monday, 4 pm (3 spots left)').click()
  await page.route('**/docs.google.com/**', route => route.abort(), {times: 1})
  await page.getByText('Submit').click()
  await page.getByRole('button', {name: 'OK'}).click()
  await page.getByText('Submit').click()
  await page.getByText('Your appointment is booked!').waitFor()

  const sent = async () => (await (await fetch(`${server.origin}/local/outbox`)).json()) as {answers: unknown}[]
  assert.deepEqual(
    (await sent()).map(({answers}) => answers),
    [
      [
        {field: '1000001', answer: 'Lucía'},
        {field: '1000002', answer: 'Ferrer'},
        {field: '1000003', answer: 'lucia@example.org'},
        {field: '1000004', answer: 'faculty'},
        {field: '1000005', answer: 'Monday, 4 pm'},
      ],
    ],
  )
  await page.getByRole('button', {name: 'Back'}).click()
  await open()
  await page.getByText("You're already scheduled for: Monday, 4 pm").waitFor()
  await page.getByLabel('Time Slot').click()
  await page.getByText('Monday, 4 pm (2 spots left)').waitFor()
})
