import assert from 'node:assert/strict'
import {spawn} from 'node:child_process'
import {once} from 'node:events'
import {appendFileSync, existsSync, mkdtempSync, readFileSync, rmSync, statSync} from 'node:fs'
import promises from 'node:fs/promises'
import {syncBuiltinESMExports} from 'node:module'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {after, test} from 'node:test'
import {setTimeout as wait} from 'node:timers/promises'
import {onValue, ref, set} from 'firebase/database'
import {connect, disconnect, open} from '../testClient.ts'
import {Tree} from './tree.ts'
import {WriteAheadLog} from './writeAheadLog.ts'

const folder = mkdtempSync(join(tmpdir(), 'log-'))
after(() => rmSync(folder, {recursive: true}))

const start = new URL('../start.ts', import.meta.url).href

/** Starts a server in a process of its own, which a test can kill. Its access rules (`open`) allow everything. */
async function startChild(data: string, port = 0) {
  const options = JSON.stringify({data, port, rules: open})
  const code = `import(${JSON.stringify(start)}).then(async ({startServer}) => console.log((await startServer(${options})).origin))`
  const child = spawn(process.execPath, ['-e', code], {stdio: ['ignore', 'pipe', 'ignore']})
  const [origin] = await once(child.stdout, 'data')
  return {child, origin: String(origin).trim()}
}

const stored = (file: string) => {
  const tree = new Tree()
  new WriteAheadLog(file, tree).close()
  return tree
}

test('no confirmed write is lost and no update is partial, whenever the server is killed', async () => {
  const writeUntilKilled = async (data: string, round: number) => {
    const {child, origin} = await startChild(data)
    const socket = new WebSocket(`${origin.replace('http', 'ws')}/.ws`)
    // Sends the same messages as the database client: `r` is the number of the request, and the action "m" updates
    // several paths. The reply has the same number, and a status `s`. Ten updates are always pending.
    const write = (r: number) =>
      socket.send(JSON.stringify({t: 'd', d: {r, a: 'm', b: {p: '/', d: {[`a/${round}`]: r, [`b/${round}`]: r}}}}))
    let confirmed = 0
    socket.onmessage = ({data: message}) => {
      const {r, b} = JSON.parse(message).d
      if (b?.s !== 'ok') return
      confirmed = r
      write(r + 10)
    }
    await once(socket, 'open')
    for (let r = 1; r <= 10; r++) write(r)
    while (confirmed < 20) await wait(1)
    await wait(Math.random() * 100)
    child.kill('SIGKILL')
    await once(child, 'exit')

    const tree = stored(join(data, 'records.log'))
    const lastStored = Number(tree.get(`a/${round}`))
    assert.ok(lastStored >= confirmed, `Write ${lastStored} is stored, but ${confirmed} was confirmed`)
    assert.deepEqual(tree.get('a'), tree.get('b'))
  }
  const folders = ['one', 'two', 'three', 'four'].map(name => join(folder, name))
  for (let round = 1; round <= 5; round++) await Promise.all(folders.map(data => writeUntilKilled(data, round)))
})

test('an open page reconnects by itself after the server restarts', async () => {
  const data = join(folder, 'again')
  const first = await startChild(data)
  const {database} = connect(first.origin)
  const seen: unknown[] = []
  onValue(ref(database, 'news'), snapshot => seen.push(snapshot.val()))
  await set(ref(database, 'news'), 'before')
  first.child.kill('SIGKILL')
  await once(first.child, 'exit')
  const written = set(ref(database, 'news'), 'meanwhile')
  const second = await startChild(data, Number(new URL(first.origin).port))
  await written
  assert.deepEqual(seen.slice(-2), ['before', 'meanwhile'])
  second.child.kill()
  await once(second.child, 'exit')
  await disconnect()
  assert.equal(stored(join(data, 'records.log')).get('news'), 'meanwhile')
})

test('an incomplete last line of the log is dropped, and later changes are kept', () => {
  const file = join(folder, 'cut.log')
  const tree = new Tree()
  const log = new WriteAheadLog(file, tree)
  // Longer than the chunks in which the log is read, and with more bytes than characters.
  const long = 'é'.repeat(3_000_000)
  tree.update({a: 1, b: long})
  log.close()
  appendFileSync(file, '{"a":2,"b":"')
  const again = new Tree()
  const next = new WriteAheadLog(file, again)
  again.update({c: 3})
  next.close()
  assert.deepEqual(stored(file).get('/'), {a: 1, b: long, c: 3})
})

test('a transaction is logged and announced as one change, without its failed parts', () => {
  const file = join(folder, 'step.log')
  const tree = new Tree()
  const log = new WriteAheadLog(file, tree)
  tree.update({a: 'text'})
  let seen = 0
  tree.afterCommit.add(() => seen++)
  tree.transaction(() => {
    tree.update({'a/b': 1, c: {d: 1}})
    tree.update({'a/b': null, 'c/d': null, 'c/e': 2})
    const fail = () => {
      tree.update({c: null})
      throw new Error('Too late')
    }
    assert.throws(() => tree.transaction(fail), /Too late/)
    assert.deepEqual(tree.get('c'), {e: 2})
  })
  log.close()
  assert.throws(() => tree.update({c: 3}), /closed/)
  // The log has one line for each of the two changes. `split` adds an empty text after the last line end.
  assert.deepEqual([seen, readFileSync(file, 'utf8').split('\n').length], [1, 3])
  assert.deepEqual(stored(file).get('/'), tree.get('/'))
})

test('a long log is compacted while writes continue', async () => {
  const file = join(folder, 'long.log')
  const tree = new Tree()
  const log = new WriteAheadLog(file, tree)
  const text = 'x'.repeat(100_000)
  let previousSize = 0
  // Writes until the file becomes smaller.
  for (let count = 0; statSync(file).size >= previousSize; count++) {
    assert.ok(count < 1000)
    previousSize = statSync(file).size
    tree.update({[`texts/${count % 5}`]: text, [`counts/${count}`]: {count}})
    await wait(1)
  }
  tree.update({end: true})
  log.close()
  assert.deepEqual(stored(file).get('/'), tree.get('/'))
})

test('a failed compaction releases its disk space', async context => {
  const {open: openFile} = promises
  let isOpen = false
  context.mock.method(promises, 'open', async (path: string, flags: string) => {
    const file = await openFile(path, flags)
    isOpen = true
    const close = file.close.bind(file)
    context.mock.method(file, 'sync', () => Promise.reject(new Error('ENOSPC')))
    context.mock.method(file, 'close', async () => {
      await close()
      isOpen = false
    })
    return file
  })
  const loggedErrors = context.mock.method(console, 'error', () => {})
  // Without this, `import {open} from 'node:fs/promises'` would still get the original function.
  syncBuiltinESMExports()
  const file = join(folder, 'full.log')
  const tree = new Tree()
  const log = new WriteAheadLog(file, tree)
  for (let count = 0; count < 20; count++) tree.update({[`texts/${count}`]: 'x'.repeat(1_000_000)})
  while (loggedErrors.mock.callCount() === 0) await wait(1)
  context.mock.restoreAll()
  syncBuiltinESMExports()
  assert.deepEqual([isOpen, existsSync(`${file}.new`)], [false, false])
  tree.update({end: true})
  log.close()
  assert.deepEqual(stored(file).get('/'), tree.get('/'))
})
