import assert from 'node:assert/strict'
import {test} from 'node:test'
import {enter, openTown} from './phone.ts'

test('who books a time gets one place, also when the answers needed a second try', async context => {
  const {phone, sent} = await openTown(context)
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

  assert.deepEqual(
    (await sent('form')).map(({answers}) => answers),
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

test('a form gets every answer, and knows at the next one what it was told', async context => {
  const {phone, fault, server} = await openTown(context)
  const page = await phone()
  await enter(page, 'member@example.org')
  await page.getByText('REPORT AN ABSENCE').click()
  const name = page.getByLabel('Child’s name')
  const submit = page.getByRole('button', {name: 'Submit', exact: true})

  await name.fill('Juno')
  await page.getByLabel('Class').click()
  await page.getByText('Oak').click()
  await page.getByLabel('Anything we should know?').fill('A cold')
  await page.getByLabel('Anything we should know?').fill('')
  await fault({endpoint: 'post-form-response', reply: {success: false}, times: 1, delay: 700})
  await submit.click()
  await page.getByText('Thank you, the class teacher knows. Get well soon!').waitFor()
  await page.getByRole('button', {name: 'Back'}).click()
  // Refused after the member has gone on: it is all there when they come back.
  await page.getByRole('button', {name: 'OK'}).click()
  await page.getByText('REPORT AN ABSENCE').click()
  await submit.click()
  await page.getByText('Submit Another Response').click()
  assert.equal(await name.inputValue(), 'Juno')

  type Sent = {body: {formID: string; answers: Record<string, {answer: string}>}}
  const requests = (await (await fetch(`${server.origin}/local/requests`)).json()) as Sent[]
  const {formID, answers} = requests.at(-1)?.body ?? {}
  assert.equal(formID, 'absence')
  const today = new Date().toLocaleDateString('en-US', {year: 'numeric', month: '2-digit', day: '2-digit'})
  assert.deepEqual(
    Object.values(answers ?? {}).map(({answer}) => answer),
    ['Juno', 'Oak', '', today],
  )
})
