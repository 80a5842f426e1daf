import assert from 'node:assert/strict'
import {after, before, test} from 'node:test'
import {signInWithEmailAndPassword} from 'firebase/auth'
import {Answers} from './answers.ts'
import {Tree} from './database/tree.ts'
import {json} from './http.ts'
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

test('what is asked with one key is done once', async () => {
  const [theo, marisol] = await Promise.all([tokenOf('theo'), tokenOf('marisol')])
  const endpoint = 'send-text-messages-and-phone-calls'
  const text = async (message: string, key: string, token = theo, more: object = {}) => {
    const headers = {authorization: `Bearer ${token}`, 'idempotency-key': key}
    const body = {databaseAppID: 'MapleHollowSchool', message, commaSeparatedPhoneNumbers: '555-0100', shouldText: true}
    const response = await fetch(`${server.origin}/api/${endpoint}`, {
      method: 'POST',
      headers,
      body: JSON.stringify({...body, ...more}),
    })
    return response.json()
  }
  const texts = async () => {
    const all: {kind: string; text: string}[] = await (await local('outbox')).json()
    return all.flatMap(({kind, text}) => (kind === 'text' ? text.split('\n')[1] : [])).reverse()
  }
  const done = {success: true}

  // The answer is lost, and two ask again at the same moment.
  await local('fault', {endpoint, drop: true, times: 1})
  await assert.rejects(text('One', 'a'))
  assert.deepEqual(await Promise.all([text('One', 'a'), text('One', 'a')]), [done, done])
  assert.deepEqual(await Promise.all([text('Two', 'b'), text('Two', 'b')]), [done, done])
  assert.deepEqual(await texts(), ['One', 'Two'])

  // A changed request takes the place of a refused one, and never follows one that was done.
  assert.equal((await text('Three', 'c', theo, {commaSeparatedPhoneNumbers: ''})).success, false)
  assert.deepEqual(await text('Three', 'c'), done)
  assert.match((await text('Four', 'c')).message, /did arrive/)
  // Somebody else's key is another one.
  assert.deepEqual(await text('Five', 'c', marisol), done)
  assert.deepEqual(await texts(), ['One', 'Two', 'Three', 'Five'])
})

test('a server that starts anew remembers what it did', async () => {
  const records = new Tree()
  const asked = {caller: 'nora', endpoint: 'send-invitations', key: 'a', body: {}}
  let times = 0
  const run = async () => json({times: ++times})
  const replies = [await new Answers(records).once(asked, run), await new Answers(records).once(asked, run)]
  assert.deepEqual([replies[0], times], [replies[1], 1])
})

test('who asks for much under ever new keys loses the oldest of the own answers', async () => {
  const answers = new Answers(new Tree())
  let times = 0
  const ask = async (caller: string, key: string) => {
    const before = times
    await answers.once({caller, endpoint: 'any', key, body: {}}, async () => json(`${++times}`.padEnd(4_000_000)))
    return times > before
  }
  for (const key of ['a', 'b', 'c']) await ask('nora', key)
  await ask('dan', 'a')
  const isDoneAgain = [await ask('nora', 'c'), await ask('nora', 'b'), await ask('dan', 'a'), await ask('nora', 'a')]
  assert.deepEqual(isDoneAgain, [false, false, false, true])
})
