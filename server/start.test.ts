/*
 * Tests a running server over real HTTP requests: refused requests, simulated failures, the
 * request log, access from other websites, the web app's files and failed starts. One server and
 * one web folder are shared by the whole run. `request` returns the raw reply, and `post` builds
 * on it for endpoints that answer in JSON. The order of the tests matters, because a late one
 * replaces the page that an earlier one expects.
 */
import assert from 'node:assert/strict'
import {once} from 'node:events'
import {mkdtempSync, rmSync, writeFileSync} from 'node:fs'
import {get} from 'node:http'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {after, before, test} from 'node:test'
import {createUserWithEmailAndPassword} from 'firebase/auth'
import {startServer} from './start.ts'
import {connect, openServer} from './testClient.ts'

/**
 * A new folder for each run, so that the tests can change and delete files in it.
 */
const webFolder = mkdtempSync(join(tmpdir(), 'web-'))
// The hash in this name lets browsers cache the file forever.
const scriptName = `main-${'0f'.repeat(16)}.js`
writeFileSync(join(webFolder, 'index.html'), '<title>App</title>')
// Ten characters, a thousand times: the tests below expect a length of 10,000. Such repetitive
// text also compresses well.
writeFileSync(join(webFolder, scriptName), 'let a = 1;'.repeat(1000))

let server: Awaited<ReturnType<typeof openServer>>
// The files above must exist by now, as the server gets their folder here.
before(async () => {
  server = await openServer({web: webFolder})
})
after(() => server.close())

/**
 * Reads the body as text, because replies can be HTML, scripts or JSON.
 */
const request = async (path: string, init?: RequestInit) => {
  const response = await fetch(server.origin + path, init)
  return {status: response.status, headers: response.headers, text: await response.text()}
}
const post = async (endpoint: string, body: unknown, headers: HeadersInit = {}) => {
  // A string is sent unchanged. That allows bodies that aren't valid JSON, such as `{"a":`.
  const text = typeof body === 'string' ? body : JSON.stringify(body)
  return JSON.parse((await request(`/api/${endpoint}`, {method: 'POST', headers, body: text})).text)
}

test('an invalid API request is refused with a readable message', async () => {
  // The long body has 300,000 characters, more than the 262,144 bytes of 256 KB. A token that
  // isn't valid must get the same answer as none at all.
  const cases: [endpoint: string, body: unknown, headers: HeadersInit, message: RegExp][] = [
    ['no-such-endpoint', {}, {}, /There is no endpoint/],
    ['get-template-portals', '{"a":', {}, /not JSON/],
    ['get-template-portals', [1], {}, /not a JSON record/],
    ['get-template-portals', `"${'x'.repeat(300_000)}"`, {}, /more than 256 KB/],
    ['post-chat-message', {}, {}, /sign in/],
    ['post-chat-message', {}, {authorization: 'Bearer none'}, /sign in/],
  ]
  for (const [endpoint, body, headers, message] of cases) {
    const reply = await post(endpoint, body, headers)
    assert.equal(reply.success, false)
    assert.match(reply.message, message)
  }
})

test('tests can make an endpoint fail, and requests are logged without secrets', async () => {
  // Sets the reply that the server gives for an endpoint instead of its own.
  const fault = (body: object) => request('/local/fault', {method: 'POST', body: JSON.stringify(body)})
  // With `times: 1`, the prepared reply is used up by the first post below. The second one has to
  // fail.
  await fault({endpoint: 'odd', reply: {success: true, odd: 1}, times: 1})
  const {auth} = connect(server.origin)
  const {user} = await createUserWithEmailAndPassword(auth, 'nora@example.org', 'acorns')
  const body = {name: 'Nora', passcode: '1234', list: [{pushToken: 'abc'}], code: 5}
  const headers = {authorization: `Bearer ${await user.getIdToken()}`}
  assert.deepEqual(await post('odd', body, headers), {success: true, odd: 1})
  assert.equal((await post('odd', {})).success, false)
  // Takes the first of the two logged requests, the one sent with a token. The second was sent
  // without, so its entry couldn't match `user.uid`.
  const [entry] = JSON.parse((await request('/local/requests')).text).filter(
    ({endpoint}: {endpoint: string}) => endpoint === 'odd',
  )
  assert.equal(entry.uid, user.uid)
  const hidden = '(hidden)'
  // Secrets are hidden inside lists too, and whatever their type: `code` was a number. The
  // harmless `name` stays readable.
  assert.deepEqual(entry.body, {name: 'Nora', passcode: hidden, list: [{pushToken: hidden}], code: hidden})

  // A reply can also be a string with its own status. It has to arrive as it is, not wrapped in
  // JSON.
  await fault({endpoint: 'odd', status: 503, reply: '<h1>No</h1>'})
  const broken = await request('/api/odd', {method: 'POST', body: '{}'})
  assert.deepEqual([broken.status, broken.text], [503, '<h1>No</h1>'])
})

test('long requests are not kept in memory', async () => {
  // Stays below the limit of 256 KB, so the request isn't refused for its size. The limit in the
  // next line applies to the log of all requests so far.
  await post('long', {text: 'x'.repeat(200_000)})
  assert.ok((await request('/local/requests')).text.length < 100_000)
})

test('other websites can reach the app’s endpoints, but not the local tools', async () => {
  const origin = 'http://elsewhere.example.org'
  // The same path is refused or served depending only on the `Origin` header.
  assert.equal((await request('/local/outbox', {headers: {origin}})).status, 403)
  assert.equal((await request('/local/outbox', {headers: {origin: server.origin}})).status, 200)
  const preflight = await request('/api/x', {
    method: 'OPTIONS',
    headers: {origin, 'access-control-request-headers': 'authorization,content-type'},
  })
  assert.equal(preflight.headers.get('access-control-allow-headers'), 'authorization,content-type')
  assert.equal((await request('/api/x', {headers: {origin}})).headers.get('access-control-allow-origin'), '*')

  // Another website could let its own domain point to this machine (DNS rebinding). Such requests are refused.
  const [reply] = await once(get(server.origin, {headers: {host: 'elsewhere.example.org'}}), 'response')
  // `resume` discards the body, which would otherwise wait to be read, and returns the response
  // itself.
  assert.equal(reply.resume().statusCode, 403)
})

test('serves the pages and files of the web app', async () => {
  // No file has this path, so the app's page is sent and the app can handle the path itself.
  const page = await request('/some/page?screen=1')
  assert.deepEqual([page.text, page.headers.get('cache-control')], ['<title>App</title>', 'no-cache'])
  const script = await request(`/${scriptName}`, {headers: {'accept-encoding': 'gzip, br'}})
  // `fetch` has already decompressed the text, so this is the full length although the script was
  // sent with Brotli.
  assert.equal(script.text.length, 10_000)
  assert.equal(script.headers.get('content-encoding'), 'br')
  assert.match(script.headers.get('cache-control') ?? '', /immutable/)
  // The slashes are encoded because `fetch` would resolve a plain `../` before sending. A missing
  // file must give 404 and not the app's page.
  for (const path of ['/missing.js', '/%2e%2e%2f%2e%2e%2fetc/hosts.txt', '/..%2fweb.txt']) {
    assert.equal((await request(path)).status, 404, path)
  }
})

test('serves a newer build at once, and the old files to pages that are still open', async () => {
  // Makes the server read the script before it is deleted, even if this test runs alone.
  await request(`/${scriptName}`)
  rmSync(join(webFolder, scriptName))
  writeFileSync(join(webFolder, 'index.html'), '<title>Newer</title>')
  assert.deepEqual(
    [(await request('/')).text, (await request(`/${scriptName}`)).text.length],
    ['<title>Newer</title>', 10_000],
  )
})

test('a server that can’t start explains why', async () => {
  // The port of the shared server, which is certainly taken while the tests run.
  const port = Number(new URL(server.origin).port)
  // Uses a different data folder, so that the port is the only obstacle.
  await assert.rejects(startServer({data: join(webFolder, 'data'), port}), {
    message: `Port ${port} is in use by another program.`,
  })
  // Here the port is free, but the running server already holds the folder.
  await assert.rejects(startServer({data: server.data}), /is in use by the backend at/)
  // A file stands where the data folder should be.
  await assert.rejects(startServer({data: join(webFolder, 'index.html')}), /can't be made/)
})
