import assert from 'node:assert/strict'
import {after, before, test} from 'node:test'
import {setTimeout as wait} from 'node:timers/promises'
import {createUserWithEmailAndPassword, signOut} from 'firebase/auth'
import {
  type DataSnapshot,
  endBefore,
  equalTo,
  get,
  goOffline,
  increment,
  limitToFirst,
  limitToLast,
  onDisconnect,
  onValue,
  orderByChild,
  orderByKey,
  orderByValue,
  type Query,
  type QueryConstraint,
  query,
  ref,
  runTransaction,
  serverTimestamp,
  set,
  startAfter,
  startAt,
  update,
} from 'firebase/database'
import {connect, openServer} from '../testClient.ts'

const rules = {
  '.write': true,
  open: {'.read': true, list: {'.indexOn': ['.value', 'n', 'a/b']}},
  members: {'.read': 'auth != null'},
}

let server: Awaited<ReturnType<typeof openServer>>
before(async () => {
  server = await openServer({rules})
})
after(() => server.close())

const database = () => connect(server.origin).database

/** All values that a listener has received, oldest first. */
function watch(location: Query) {
  const values: unknown[] = []
  onValue(location, snapshot => values.push(snapshot.val()))
  return values
}

async function until(holds: () => boolean) {
  while (!holds()) await wait(2)
}

test('listeners above and below several updated paths see the update as a whole', async () => {
  const [writer, reader] = [database(), database()]
  await set(ref(writer, 'open/school/classes'), {a: {size: 20}, b: {size: 12}, names: ['Ash', 'Birch']})
  const above = watch(ref(reader, 'open/school'))
  const below = watch(ref(reader, 'open/school/classes/b/size'))
  await until(() => above.length === 1 && below.length === 1)
  await update(ref(writer), {
    '/open/school/classes/a': null,
    '/open/school/classes/b/size': increment(3),
    '/open/school/moved': true,
  })
  await until(() => below.length === 2)
  assert.deepEqual(above, [
    {classes: {a: {size: 20}, b: {size: 12}, names: ['Ash', 'Birch']}},
    {classes: {b: {size: 15}, names: ['Ash', 'Birch']}, moved: true},
  ])
  assert.deepEqual(below, [12, 15])
})

test('a long list arrives complete, even if a part of the message ends within a character', async () => {
  const [writer, reader] = [database(), database()]
  const lines = Array.from({length: 40}, (_, n) => `${'-'.repeat(n)}${'aä€😀'.repeat(1000)}`)
  await Promise.all(lines.map((line, n) => set(ref(writer, `open/lines/${n}`), line)))
  assert.deepEqual((await get(ref(reader, 'open/lines'))).val(), lines)
})

test('refuses messages that are too long, with a lower limit for visitors', async () => {
  const {auth, database: client} = connect(server.origin)
  const canSend = (length: number) =>
    set(ref(client, 'open/text'), 'x'.repeat(length)).then(
      () => true,
      () => false,
    )
  assert.deepEqual([await canSend(200_000), await canSend(300_000)], [true, false])
  await createUserWithEmailAndPassword(auth, 'theo@example.org', 'acorns')
  assert.deepEqual([await canSend(300_000), await canSend(3_000_000), await canSend(1)], [true, false, true])
})

test('concurrent transactions are all applied', async () => {
  const clients = [database(), database(), database()]
  const add = (value: number | null) => (value ?? 0) + 0.1
  const all = clients.flatMap(client => Array.from({length: 8}, () => runTransaction(ref(client, 'open/count'), add)))
  assert.ok((await Promise.all(all)).every(({committed}) => committed))
  assert.equal((await get(ref(clients[0] ?? database(), 'open/count'))).val().toFixed(1), '2.4')
})

test('queries return the same as the client’s own filter, after every change', async () => {
  const [filteringClient, queryingClient] = [database(), database()]
  const conditions: QueryConstraint[][] = [
    [limitToLast(3)],
    [orderByKey(), startAt('b'), limitToFirst(2)],
    [orderByKey(), startAfter('9'), endBefore('d')],
    [orderByChild('n'), limitToFirst(3)],
    [orderByChild('n'), limitToLast(4)],
    [orderByChild('n'), startAfter(2), limitToLast(2)],
    [orderByChild('a/b'), equalTo('x')],
    [orderByChild('n'), equalTo(null)],
    [orderByValue(), startAt(false), limitToFirst(4)],
    [orderByValue(), endBefore('y'), limitToLast(3)],
  ]
  const list = (from: typeof filteringClient, ...conditions: QueryConstraint[]) =>
    query(ref(from, 'open/list'), ...conditions)
  // This client receives the whole list. So it filters the list itself, and sends no queries to the server.
  const all = watch(list(filteringClient))
  const inOrder = (snapshot: DataSnapshot) => {
    const children: unknown[] = []
    snapshot.forEach(child => {
      children.push([child.key, child.val()])
    })
    return children
  }
  await until(() => all.length === 1)
  const expected: unknown[][] = []
  const received: unknown[][] = []
  for (const [index, condition] of conditions.entries()) {
    onValue(list(filteringClient, ...condition), snapshot => (expected[index] = inOrder(snapshot)))
    onValue(list(queryingClient, ...condition), snapshot => (received[index] = inOrder(snapshot)))
  }

  const pickOne = <Item>(items: Item[]) => items[Math.floor(Math.random() * items.length)] as Item
  const values = [null, 1, 2, 3, 'x', 'y', true, false, {n: 1}, {n: 2}, {n: 'x', a: {b: 'x'}}, {a: {b: 'y'}}, {n: null}]
  const keys = ['1', '2', '10', '9', '-3', 'a', 'b', 'c', 'd', 'e', '-Nabc']
  for (let round = 0; round < 150; round++) {
    const path = `open/list/${pickOne(keys)}`
    await set(ref(filteringClient, Math.random() < 0.2 ? `${path}/n` : path), pickOne(values))
    // The server replies in order: once this read has its reply, all earlier changes have arrived.
    await get(ref(queryingClient, 'open/list/none'))
    assert.deepEqual(received, expected, `after round ${round}`)
  }
  const read = await get(list(database(), orderByChild('n'), limitToLast(4)))
  assert.deepEqual(inOrder(read), expected[4])
})

test('after signing out, a client no longer receives members’ data', async () => {
  const {auth, database: client} = connect(server.origin)
  await createUserWithEmailAndPassword(auth, 'nora@example.org', 'acorns')
  const seen: unknown[] = []
  const refused = new Promise(resolve =>
    onValue(ref(client, 'members'), snapshot => seen.push(snapshot.val()), resolve),
  )
  await until(() => seen.length === 1)
  await set(ref(client, 'members/nora'), true)
  await signOut(auth)
  assert.match(String(await refused), /permission_denied/)
  await set(ref(client, 'members/dan'), true)
  assert.deepEqual(seen, [null, {nora: true}])
  await assert.rejects(get(ref(client, 'members')), /Permission denied/i)
})

test('onDisconnect writes are applied when the client disconnects', async () => {
  const [leaver, reader] = [database(), database()]
  const seen = watch(ref(reader, 'open/present'))
  await until(() => seen.length === 1)
  await set(ref(leaver, 'open/present'), {nora: true, dan: true})
  await onDisconnect(ref(leaver, 'open/present/nora')).remove()
  await onDisconnect(ref(leaver, 'open/present')).update({left: serverTimestamp()})
  await onDisconnect(ref(leaver, 'open/present/dan')).remove()
  await onDisconnect(ref(leaver, 'open/present/dan')).cancel()
  goOffline(leaver)
  await until(() => seen.length >= 4)
  const {left, ...others} = seen.at(-1) as {left: number}
  assert.deepEqual(others, {dan: true})
  assert.ok(Math.abs(Date.now() - left) < 5000)
})
