/*
 * Sends files through the Firebase client and through bare HTTP requests, and checks what the
 * server stores, returns, lists and refuses. The tests that sign up accounts share one server, so
 * each uses its own email address and uploads under its own uid. The listing test opens a second
 * server with seeded files instead, and the last test calls the path and content rules directly.
 * The server runs in the test process, which is why mocked timers and a mocked `writeFile` reach
 * it.
 */
import assert from 'node:assert/strict'
import {promises, readdirSync} from 'node:fs'
import {syncBuiltinESMExports} from 'node:module'
import {join} from 'node:path'
import {after, before, test} from 'node:test'
import {createUserWithEmailAndPassword, updatePassword} from 'firebase/auth'
import {
  deleteObject,
  getDownloadURL,
  getMetadata,
  listAll,
  ref,
  uploadBytes,
  uploadBytesResumable,
} from 'firebase/storage'
import {isContentAllowed, mayStore} from './fileRules.ts'
import {connect, openServer} from './testClient.ts'

let server: Awaited<ReturnType<typeof openServer>>
before(async () => {
  server = await openServer()
})
// The arrow function matters: `server` is still undefined when this hook is registered.
after(() => server.close())

test('a downloaded file equals the uploaded one, whichever way it was sent', async () => {
  const {auth, storage} = connect(server.origin)
  const {user} = await createUserWithEmailAndPassword(auth, 'nora@example.org', 'acorns')
  // The app's upload paths contain a double slash, which counts as a single one.
  const film = ref(storage, `/apps/school//uploads/${user.uid}-1.mp4`)
  // 700,000 bytes are 175,000 repeats of "film", so each offset divisible by 4 starts the word
  // again. The range check below relies on that.
  const content = Buffer.alloc(700_000, 'film')
  // The dot in `a.name` isn't allowed in a database key. The name survives because `store` keeps
  // these fields as one JSON string.
  const upload = uploadBytesResumable(film, content, {contentType: 'video/mp4', customMetadata: {'a.name': 'Gala'}})
  const steps: number[] = []
  upload.on('state_changed', ({bytesTransferred}) => steps.push(bytesTransferred))
  await upload
  assert.ok(steps.length > 2, 'progress is reported')
  assert.deepEqual((await getMetadata(film)).customMetadata, {'a.name': 'Gala'})

  const url = await getDownloadURL(ref(storage, `apps/school/uploads/${user.uid}-1.mp4`))
  assert.ok(content.equals(Buffer.from(await (await fetch(url)).arrayBuffer())))
  // Both ends of a range are inclusive: 4-7 is four bytes, the second "film".
  const part = await fetch(url, {headers: {range: 'bytes=4-7'}})
  assert.deepEqual([part.status, await part.text()], [206, 'film'])

  const page = ref(storage, `apps/school/userUploads/${user.uid}/page.html`)
  // Looks like a piece of a multipart body, with dashes at the start of a line and a blank line.
  // `splitParts` must cut at the real last boundary and drop just the one line break before it, so
  // that the text keeps its own two at the end.
  const text = 'a\r\n--b\r\n\r\n'
  // Browsers render files of both types as a page, so the server sends them with a sandbox.
  for (const contentType of ['text/html', 'image/png,text/html']) {
    await uploadBytes(page, Buffer.from(text), {contentType})
    const reply = await fetch(await getDownloadURL(page))
    assert.equal(await reply.text(), text)
    assert.match(reply.headers.get('content-security-policy') ?? '', /^sandbox;/)
  }

  // A content type that can't be sent as a header doesn't prevent the download.
  await uploadBytes(page, Buffer.from(text), {contentType: 'text/html\nset-cookie: a=b'})
  // The line break fails the check in `isContentType`, so the file is stored as
  // `application/octet-stream`.
  assert.equal(await (await fetch(await getDownloadURL(page))).text(), text)

  // Phones send large files like this: only the content, with the details in the URL and the headers.
  const rawUpload = `${server.origin}/v0/b/${film.bucket}/o?uploadType=media&name=${encodeURIComponent(film.fullPath)}`
  const headers = {authorization: `Firebase ${await user.getIdToken()}`, 'content-type': 'video/quicktime'}
  assert.equal((await fetch(rawUpload, {method: 'POST', headers, body: 'long film'})).status, 200)
  // The path is the same as that of the first upload, so its record was replaced and `video/mp4`
  // is gone.
  assert.equal((await getMetadata(film)).contentType, 'video/quicktime')

  await deleteObject(film)
  await assert.rejects(getDownloadURL(film), {code: 'storage/object-not-found'})
  // Being signed in isn't enough: `other.png` is neither in an upload folder nor one of the design
  // pictures.
  await assert.rejects(uploadBytes(ref(storage, 'apps/school/other.png'), content), {code: 'storage/unauthorized'})
})

test('an app’s images can be listed, but not its members’ uploads', async context => {
  const anyFile = import.meta.filename
  const files = {
    'apps/school/logo.png': anyFile,
    'apps/school/uploads/nora-1.png': anyFile,
    'apps/club/logo.png': anyFile,
  }
  const ownServer = await openServer({seed: {records: {}, accounts: [], files}})
  context.after(() => ownServer.close())
  // Nobody signs in here, since listing an app's folder needs no account.
  const {storage} = connect(ownServer.origin)
  const {items} = await listAll(ref(storage, 'apps/school'))
  // `uploads/nora-1.png` is a level too deep, and the other logo belongs to another app.
  assert.deepEqual(
    items.map(({name}) => name),
    ['logo.png'],
  )
  await assert.rejects(listAll(ref(storage, 'apps/school/uploads')), {code: 'storage/unauthorized'})
})

test('an interrupted upload expires after an hour, and one that makes progress doesn’t', async context => {
  const {auth, storage} = connect(server.origin)
  const {user} = await createUserWithEmailAndPassword(auth, 'lucia@example.org', 'acorns')
  const authorization = `Firebase ${await user.getIdToken()}`
  // Must come before the upload begins, or its timeout would be a real one that `tick` can't
  // advance.
  context.mock.timers.enable({apis: ['setTimeout']})
  const {bucket, fullPath} = ref(storage, `apps/school/uploads/${user.uid}-1.mp4`)
  const begin = `${server.origin}/v0/b/${bucket}/o?name=${encodeURIComponent(fullPath)}`
  const headers = {authorization, 'x-goog-upload-protocol': 'resumable'}
  const startResponse = await fetch(begin, {method: 'POST', headers, body: '{}'})
  const upload = startResponse.headers.get('x-goog-upload-url') ?? ''
  const statuses = []
  // Each accepted part restarts the hour. The second arrives 70 minutes after the start but only
  // 40 after the first, so it passes. Then 60 idle minutes reach the limit, and the upload is
  // gone.
  for (const [index, minutes] of [30, 40, 60].entries()) {
    context.mock.timers.tick(minutes * 60_000)
    // Each part is one byte long, so the index equals the offset that the server expects. Without
    // `finalize`, the upload stays open.
    const part = {authorization, 'x-goog-upload-command': 'upload', 'x-goog-upload-offset': String(index)}
    statuses.push((await fetch(upload, {method: 'POST', headers: part, body: 'a'})).status)
  }
  assert.deepEqual(statuses, [200, 200, 404])

  const other = await fetch(begin, {method: 'POST', headers, body: '{}'})
  // `authorization` still holds the token from before this change. Permission is checked again for
  // each request of an upload, so finalizing fails although beginning worked.
  await updatePassword(user, 'other acorns')
  const finalize = {authorization, 'x-goog-upload-command': 'finalize'}
  const finalResponse = await fetch(other.headers.get('x-goog-upload-url') ?? '', {method: 'POST', headers: finalize})
  assert.equal(finalResponse.status, 403, 'the old sign-in has ended')
})

test('an upload that doesn’t fit on the disk leaves no partial file', async context => {
  const {auth, storage} = connect(server.origin)
  const {user} = await createUserWithEmailAndPassword(auth, 'dan@example.org', 'acorns')
  const files = () => readdirSync(join(server.data, 'files'))
  const before = files()
  const {writeFile} = promises
  // `promises` is the same object as the module `node:fs/promises`, from which the server imports.
  // The mock leaves a real partial file behind before it fails, so that there is something to
  // clean up.
  context.mock.method(promises, 'writeFile', async (path: string) => {
    await writeFile(path, 'half')
    throw new Error('ENOSPC')
  })
  context.mock.method(console, 'error', () => {})
  // Without this call, modules that import `writeFile` by name would still use the real one.
  syncBuiltinESMExports()
  const film = ref(storage, `apps/school/uploads/${user.uid}-1.mp4`)
  // Otherwise the client would keep repeating the upload after the server's error, and the test
  // would wait for it.
  storage.maxUploadRetryTime = 0
  await assert.rejects(uploadBytes(film, Buffer.from('film')))
  context.mock.restoreAll()
  // Needed after restoring, too: named imports would otherwise keep the failing version.
  syncBuiltinESMExports()
  assert.deepEqual(files(), before)
})

test('people may store only their own uploads, and designers the pictures of their app', () => {
  const canDesign = (uid: string, appID: string) => uid === 'marisol' && appID === 'school'
  // Most refused paths differ from an allowed one in a single detail. For example, `nora2-1.jpg`
  // doesn't start with `nora-`, so a uid that begins with another one gives no access. In
  // `apps/logo.png`, the picture's name stands where the app's ID belongs.
  const cases: [uid: string | null, path: string, may: boolean][] = [
    ['nora', 'apps/school/userUploads/nora/1.jpg', true],
    ['nora', 'apps/school/userUploads/dan/1.jpg', false],
    ['nora', 'apps/school/userUploads/nora', false],
    ['nora', 'apps/school/uploads/nora-1.jpg', true],
    ['nora', 'apps/school/uploads/nora2-1.jpg', false],
    ['nora', 'apps/school/uploads/nora-1/below.jpg', false],
    ['marisol', 'apps/school/logo.png', true],
    ['marisol', 'apps/school/logo.png/below', false],
    ['marisol', 'apps/theatre/logo.png', false],
    ['nora', 'apps/school/logo.png', false],
    ['nora', 'apps/logo.png', false],
    ['nora', 'users/school/logo.png', false],
    [null, 'apps/school/logo.png', false],
  ]
  for (const [uid, path, may] of cases) assert.equal(mayStore(uid, path, canDesign), may, path)

  // The limit of 20 MB holds for design pictures only: 47 MB are refused for a logo but accepted
  // for a film. The ending .PDF counts in capitals, too.
  const contents: [path: string, type: string, megabytes: number, may: boolean][] = [
    ['apps/school/logo.png', 'image/jpeg', 3, true],
    ['apps/school/logo.png', 'image/jpeg', 47, false],
    ['apps/school/background.png', 'video/mp4', 3, false],
    ['apps/school/uploads/nora-1.mp4', 'video/mp4', 47, true],
    ['apps/school/uploads/nora-1.pdf', 'application/pdf', 3, true],
    ['apps/school/uploads/nora-1.PDF', 'text/html', 3, false],
  ]
  for (const [path, type, megabytes, may] of contents) {
    assert.equal(isContentAllowed(path, type, megabytes * 1024 * 1024), may, `${path} ${type} ${megabytes}`)
  }
})
