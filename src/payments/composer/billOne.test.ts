import {NoAnswer, Refused} from '#/core/outcomes'
import type {BillRequest, KeyedRequest} from '#/data/billingRuns'
import {Database} from '#/services/Database'
import {billOne} from './billOne'

jest.mock('#/services/Database', () => ({Database: {}}))

const request = (kind: BillRequest['kind'], key: string, days_until_due = 30): KeyedRequest => ({
  kind,
  key,
  items: [],
  options: {days_until_due},
})
const subscription = request('subscription', 's')
const invoice = request('invoice', 'i')

/** What the server says to each key; whatever isn't named goes through. */
async function bill(requests: KeyedRequest[], answers: Record<string, Error | object> = {}, isRepeated = false) {
  const asked: string[] = []
  const answer = async (...[, , , options, {key}]: [unknown, unknown, unknown, unknown, {key: string}]) => {
    // Somebody may have opened another app since the run began.
    expect(options).toHaveProperty('databaseAppID', 'school')
    asked.push(key)
    const reply = answers[key] ?? {success: true, subscription: {}}
    if (reply instanceof Error) throw reply
    return reply
  }
  Object.assign(Database, {
    stripeConnectedAccountCreateInvoice: answer,
    stripeConnectedAccountCreateSubscription: (user: unknown, items: unknown, options: unknown, once: {key: string}) =>
      answer(user, items, [], options, once),
  })
  const billed = await billOne('school', {userID: 'nora', name: 'Nora', requests}, isRepeated)
  const made = billed.made.map(({key}) => key).join(' ')
  return {asked: asked.join(' '), made, ...(billed.isEarlier && {isEarlier: true}), ...billed.failure}
}

test('an account gets each thing once, whatever became of earlier tries', async () => {
  const lost = new NoAnswer('unknown')
  const offline = new NoAnswer('unsent')
  const refused = {success: false, message: 'No card'}

  expect(await bill([subscription, invoice])).toEqual({asked: 's i', made: 's i'})
  expect(await bill([subscription, invoice], {s: refused})).toEqual({asked: 's', made: '', message: 'No card'})
  expect(await bill([subscription], {s: {success: true}})).toMatchObject({message: 'Failed to create subscription'})
  expect(await bill([invoice], {i: new Refused()})).toMatchObject({message: 'Failed to create invoice'})
  expect(await bill([subscription, invoice], {i: lost})).toMatchObject({asked: 's i', made: 's', open: invoice})

  const changed = request('invoice', 'changed', 7)
  expect(await bill([invoice, request('invoice', 'again')])).toEqual({asked: 'i', made: 'i'})
  expect(await bill([invoice, changed])).toEqual({asked: 'i', made: 'i', isEarlier: true})
  expect(await bill([invoice, changed], {i: refused})).toEqual({asked: 'i changed', made: 'changed'})
  expect(await bill([invoice, changed], {i: lost})).toMatchObject({asked: 'i', open: invoice})

  expect(await bill([invoice], {i: offline})).not.toHaveProperty('open')
  expect(await bill([invoice], {i: offline}, true)).toHaveProperty('open')
})
