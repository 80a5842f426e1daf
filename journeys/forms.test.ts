import assert from 'node:assert/strict'
import {test} from 'node:test'
import {button, enter, openTown, tallWindow, until} from './phone.ts'
import {openRecords} from './records.ts'

test('booking takes one place, even if the first attempt to send the answers failed', async context => {
  const {phone, sent} = await openTown(context)
  const lucia = await phone()
  await enter(lucia, 'lucia@example.org', 'Fallowmere')
  const open = () => lucia.getByText('BOOK A TEST').click()

  await open()
  await lucia.getByLabel('Time Slot').click()
  // Sam has already booked the only place at this time.
  assert.equal(await lucia.getByText('Monday, 9 am').count(), 0)
  await lucia.getByText('Monday, 4 pm (3 spots left)').click()
  await lucia.route('**/docs.google.com/**', route => route.abort(), {times: 1})
  await lucia.getByText('Submit').click()
  await lucia.getByText('Your appointment is booked!').waitFor()

  // The thank-you text appears while the answers are still being sent.
  const forms = await until(async () => {
    const arrived = await sent('form')
    return arrived.length > 0 ? arrived : undefined
  })
  assert.deepEqual(
    forms.map(({answers}) => answers),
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
  await lucia.getByRole('button', {name: 'Back'}).click()
  await open()
  await lucia.getByText("You're already scheduled for: Monday, 4 pm").waitFor()
  await lucia.getByLabel('Time Slot').click()
  await lucia.getByText('Monday, 4 pm (2 spots left)').waitFor()
})

test('a form submits all answers, and offers them again after a refusal', async context => {
  const {phone, fault, server} = await openTown(context)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByText('REPORT AN ABSENCE').click()
  const name = nora.getByLabel('Child’s name')
  const submit = nora.getByRole('button', {name: 'Submit', exact: true})

  await name.fill('Juno')
  await nora.getByLabel('Class').click()
  await nora.getByText('Oak').click()
  // An answer that was deleted again is sent as an empty text.
  await nora.getByLabel('Anything we should know?').fill('A cold')
  await nora.getByLabel('Anything we should know?').fill('')
  await fault({endpoint: 'post-form-response', reply: {success: false}, times: 1, delay: 700})
  await submit.click()
  await nora.getByText('Thank you, the class teacher knows. Get well soon!').waitFor()
  await nora.getByRole('button', {name: 'Back'}).click()
  // The refusal arrives after the member has left the form. All answers are still there when they return.
  await nora.getByRole('button', {name: 'OK'}).click()
  await nora.getByText('REPORT AN ABSENCE').click()
  await submit.click()
  await nora.getByText('Submit Another Response').click()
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

test('answers are sent again at the next start if the reply was lost, but stored only once', async context => {
  const {phone, server} = await openTown(context)
  const [nora, marisol] = [await phone(), await phone()]
  await enter(nora, 'member@example.org')
  await nora.getByText('REPORT AN ABSENCE').click()
  await nora.getByLabel('Child’s name').fill('Juno')
  await nora.getByLabel('Class').click()
  await nora.getByText('Oak').click()
  // The server receives the answers, but the connection breaks before its reply.
  await nora.route('**/api/post-form-response', async route => {
    await route.fetch()
    await route.abort()
  })
  await button(nora, 'Submit').click()
  await nora.getByText("Your answers haven't arrived yet.").waitFor()
  await nora.close()

  const noraNewTab = await nora.context().newPage()
  await noraNewTab.goto(server.origin)
  const hasUnsentAnswers = () =>
    noraNewTab.evaluate(() => Object.keys(localStorage).some(name => name.startsWith('formAnswers')))
  assert.ok(await hasUnsentAnswers())
  await until(async () => !(await hasUnsentAnswers()))
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'Form responses').click()
  await marisol.getByText('Report an Absence').click()
  await marisol.getByText('Juno').waitFor()
  await button(marisol, 'Report an Absence 1 response').waitFor()
})

test('a form that was submitted twice offline gets exactly two responses', async context => {
  const {phone, server} = await openTown(context)
  const read = await openRecords(context, server.origin)
  const nora = await phone()
  await enter(nora, 'member@example.org')
  await nora.getByText('REPORT AN ABSENCE').click()
  await nora.getByLabel('Class').click()
  await nora.getByText('Oak').click()
  await nora.route('**/api/post-form-response', route => route.abort())
  for (const child of ['Juno', 'Milo']) {
    await nora.getByLabel('Child’s name').fill(child)
    await button(nora, 'Submit').click()
    await button(nora, 'Submit Another Response').click()
  }
  await nora.unroute('**/api/post-form-response')
  const childNameQuestionID = 'CHTZ4K2MPW'
  type Response = {answers: Record<string, {answer: string}>}
  const names = await until(async () => {
    const responses = Object.values<Response>((await read('forms/absence/responses')) ?? {})
    return responses.length > 1 && responses.map(({answers}) => answers[childNameQuestionID]?.answer)
  })
  assert.deepEqual(names, ['Juno', 'Milo'])
})

test('a duplicated question has an answer of its own', async context => {
  const {phone} = await openTown(context)
  const [marisol, member] = [await phone(tallWindow), await phone(tallWindow)]
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'I can help').click()
  await button(marisol, 'Edit the content').click()
  await button(marisol, '✍️ Edit').click()
  const questions = marisol.getByPlaceholder('Enter question to ask')
  await questions.first().fill('Street')
  const count = await questions.count()
  // The first question is the third block, after two texts.
  await marisol.getByRole('button', {name: 'Move, copy or delete block 3,'}).click()
  await button(marisol, 'Duplicate').click()
  await until(async () => (await questions.count()) > count)
  await questions.nth(1).fill('Nearest house')
  await button(marisol, 'Done editing').click()
  await button(marisol, '💾 Save').click()
  await marisol.getByLabel('Nearest house').waitFor()

  await enter(member, 'member@example.org')
  await button(member, 'I can help').click()
  await member.getByLabel('Street').fill('Mill Lane')
  await member.getByLabel('Nearest house').fill('The old forge')
  await member.getByLabel('What would you enjoy?').click()
  await member.getByText('Games', {exact: true}).click()
  await button(member, 'Submit').click()

  await marisol.goBack()
  await button(marisol, 'Admin').click()
  await marisol.getByText('Form responses').click()
  await marisol.getByText('Lend a Hand').click()
  await marisol.getByText('Mill Lane').waitFor()
  await marisol.getByText('The old forge').waitFor()
})

test('a search in form responses also filters new ones that arrive', async context => {
  const {phone} = await openTown(context)
  const [marisol, nora] = [await phone(), await phone()]
  const report = async (child: string, schoolClass: string) => {
    await nora.getByLabel('Child’s name').fill(child)
    await nora.getByLabel('Class').click()
    await nora.getByText(schoolClass, {exact: true}).last().click()
    await button(nora, 'Submit').click()
  }
  await enter(nora, 'member@example.org')
  await nora.getByText('REPORT AN ABSENCE').click()
  await report('Juno', 'Birch')
  await enter(marisol, 'creator@example.org')
  await button(marisol, 'Admin').click()
  await button(marisol, 'Form responses').click()
  await marisol.getByText('1 response', {exact: true}).filter({visible: true}).first().waitFor()
  await marisol.getByText('Report an Absence').click()
  const search = marisol.getByPlaceholder('Search all')
  await search.fill('i')
  await marisol.getByText('Juno').waitFor()

  await button(nora, 'Submit Another Response').click()
  await report('Otis', 'Willow')
  await marisol.getByText('2 responses', {exact: true}).waitFor()
  await search.fill('birch')
  await marisol.getByText('Otis').waitFor({state: 'detached'})
  await button(nora, 'Submit Another Response').click()
  await report('Ida', 'Birch')
  await marisol.getByText('Ida').waitFor()
  assert.equal(await marisol.getByText('Otis').count(), 0)
})
