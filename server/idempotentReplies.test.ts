import assert from 'node:assert/strict'
import {after, before, test} from 'node:test'
import {signInWithEmailAndPassword} from 'firebase/auth'
import {Tree} from './database/tree.ts'
import {json} from './http.ts'
import {IdempotentReplies} from './idempotentReplies.ts'
import demo from './seeds/demo.ts'
import {accounts, type Person, password} from './seeds/people.ts'
import {connect, openServer} from './testClient.ts'

let server: Awaited<ReturnType<typeof openServer>>
before(async () => {
  server = await openServer({seed: demo})
})
after(() => server.close())

const local = (path: string, body?: object) =>
  fetch(`${server.origin}/local/${path}`, body && {method: 'POST', body: JSON.stringify(body)})

const tokenOf = async (person: Person) => {
  const {user} = await signInWithEmailAndPassword(connect(server.origin).auth, accounts[person].email, password)
  return user.getIdToken()
}

test('requests with the same idempotency key are carried out once', async () => {
  const [theo, marisol] = await Promise.all([tokenOf('theo'), tokenOf('marisol')])
  const endpoint = 'send-text-messages-and-phone-calls'
  const sendText = async (message: string, key: string, token = theo, more: object = {}) => {
    const headers = {authorization: `Bearer ${token}`, 'idempotency-key': key}
    const body = {databaseAppID: 'MapleHollowSchool', message, commaSeparatedPhoneNumbers: '555-0100', shouldText: true}
    const response = await fetch(`${server.origin}/api/${endpoint}`, {
      method: 'POST',
      headers,
      body: JSON.stringify({...body, ...more}),
    })
    return response.json()
  }
  const readSentTexts = async () => {
    const all: {kind: string; text: string}[] = await (await local('outbox')).json()
    // The first line of a text names the app. The outbox begins with the newest message.
    return all.flatMap(({kind, text}) => (kind === 'text' ? text.split('\n')[1] : [])).reverse()
  }
  const done = {success: true}

  // The reply is lost, and two retries arrive at the same moment.
  await local('fault', {endpoint, drop: true, times: 1})
  await assert.rejects(sendText('One', 'a'))
  assert.deepEqual(await Promise.all([sendText('One', 'a'), sendText('One', 'a')]), [done, done])
  assert.deepEqual(await Promise.all([sendText('Two', 'b'), sendText('Two', 'b')]), [done, done])
  assert.deepEqual(await readSentTexts(), ['One', 'Two'])

  // A changed request replaces a refused one, but isn't carried out after a successful one.
  assert.equal((await sendText('Three', 'c', theo, {commaSeparatedPhoneNumbers: ''})).success, false)
  assert.deepEqual(await sendText('Three', 'c'), done)
  assert.match((await sendText('Four', 'c')).message, /did arrive/)
  // Keys of different callers are independent.
  assert.deepEqual(await sendText('Five', 'c', marisol), done)
  assert.deepEqual(await readSentTexts(), ['One', 'Two', 'Three', 'Five'])
})

test('replies survive a restart of the server', () => {
  const records = new Tree()
  const request = {caller: 'nora', endpoint: 'send-invitations', key: 'a.1', body: {}}
  let times = 0
  const run = () => json({times: ++times})
  const replies = [new IdempotentReplies(records).once(request, run), new IdempotentReplies(records).once(request, run)]
  assert.deepEqual([replies[0], times], [replies[1], 1])
})

test('a later attempt is carried out only if the earlier ones did nothing, or if it sets a value', context => {
  context.mock.timers.enable({apis: ['Date'], now: Date.now()})
  /**
   * The outcomes of an attempt:
   * - `done`, `refused`: the endpoint runs. Its reply is a success or a refusal.
   * - `repeated`: it gets the stored reply.
   * - `earlier done`: the reply says that an earlier version was carried out.
   * - `overtaken`: the reply says that a later attempt has already arrived.
   */
  type Outcome = 'done' | 'refused' | 'repeated' | 'earlier done' | 'overtaken'
  /** `attempt` is the end of the idempotency key. With ".last", the request sets a value. */
  type Step = [attempt: string, text: string, outcome: Outcome]
  const cases: [what: string, caller: string | null, ...steps: (Step | 'an hour')[]][] = [
    ['again after seconds', 'nora', ['1', 'Hi', 'done'], ['2', 'Hi', 'repeated'], ['3', 'Hello', 'earlier done']],
    [
      'again after an hour',
      'nora',
      ['1', 'Hi', 'done'],
      'an hour',
      ['1', 'Hi', 'repeated'],
      ['2', 'Hi', 'earlier done'],
    ],
    ['again by a visitor', null, ['1', 'Hi', 'done'], 'an hour', ['2', 'Hi', 'repeated']],
    ['after a refusal', 'nora', ['1', '', 'refused'], ['1', '', 'repeated'], ['2', '', 'refused'], ['3', 'Hi', 'done']],
    ['arriving late', 'nora', ['2', '', 'refused'], ['1', 'Hi', 'overtaken']],
    ['done in another tab', 'nora', ['2', 'Hi', 'done'], ['1', 'Hi', 'repeated']],
    ['setting a value', 'nora', ['1.last', 'on', 'done'], ['2.last', 'off', 'done'], ['3.last', 'off', 'done']],
    [
      'setting a value, arriving late',
      'nora',
      ['2.last', 'off', 'done'],
      ['1.last', 'on', 'overtaken'],
      ['2.last', 'off', 'repeated'],
    ],
  ]
  for (const [name, caller, ...steps] of cases) {
    const replies = new IdempotentReplies(new Tree())
    for (const step of steps) {
      if (step === 'an hour') {
        context.mock.timers.tick(3_600_000)
        continue
      }
      const [attempt, text, outcome] = step
      let isCarriedOut = false
      const {body} = replies.once({caller, endpoint: 'any', key: `act.${attempt}`, body: {words: text}}, () => {
        isCarriedOut = true
        return json({success: text !== ''})
      })
      const {success, isEarlierDone, message} = JSON.parse(String(body))
      const actual = isCarriedOut
        ? success
          ? 'done'
          : 'refused'
        : isEarlierDone
          ? 'earlier done'
          : message
            ? 'overtaken'
            : 'repeated'
      assert.equal(actual, outcome, `${name}: ${attempt}`)
    }
  }
})

test('many new keys remove the oldest replies of the same caller only', () => {
  const replies = new IdempotentReplies(new Tree())
  let times = 0
  const request = (caller: string, key: string) => {
    const before = times
    replies.once({caller, endpoint: 'any', key, body: {}}, () => json(`${++times}`.padEnd(4_000_000)))
    return times > before
  }
  // Two of these long replies fit into the limit for each caller.
  for (const key of ['a', 'b', 'c']) request('nora', key)
  request('dan', 'a')
  const isDoneAgain = [request('nora', 'c'), request('nora', 'b'), request('dan', 'a'), request('nora', 'a')]
  assert.deepEqual(isDoneAgain, [false, false, false, true])
})
