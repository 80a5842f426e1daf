import assert from 'node:assert/strict'
import {after, before, test} from 'node:test'
import {
  confirmPasswordReset,
  createUserWithEmailAndPassword,
  fetchSignInMethodsForEmail,
  sendPasswordResetEmail,
  signInWithCustomToken,
  signInWithEmailAndPassword,
  updateEmail,
  updatePassword,
} from 'firebase/auth'
import {Accounts} from './accounts.ts'
import {Tree} from './database/tree.ts'
import {connect, openServer} from './testClient.ts'

let server: Awaited<ReturnType<typeof openServer>>
before(async () => {
  server = await openServer()
})
after(() => server.close())

const refusal = (attempt: Promise<unknown>) =>
  attempt.then(
    () => 'none',
    error => error.code,
  )

test('each refusal says what is wrong', async () => {
  const {auth} = connect(server.origin)
  await createUserWithEmailAndPassword(auth, 'Nora@example.org', 'acorns')
  assert.equal(auth.currentUser?.email, 'nora@example.org')
  assert.deepEqual(await fetchSignInMethodsForEmail(auth, 'nora@example.org'), ['password'])

  const cases: [attempt: typeof signInWithEmailAndPassword, email: string, password: string, code: string][] = [
    [signInWithEmailAndPassword, 'nora@example.org', 'other one', 'auth/wrong-password'],
    [signInWithEmailAndPassword, 'nobody@example.org', 'acorns', 'auth/user-not-found'],
    [signInWithEmailAndPassword, 'nora', 'acorns', 'auth/invalid-email'],
    [createUserWithEmailAndPassword, 'nora@example.org', 'acorns', 'auth/email-already-in-use'],
    [createUserWithEmailAndPassword, 'theo@example.org', 'short', 'auth/weak-password'],
  ]
  for (const [attempt, email, password, code] of cases) {
    assert.equal(await refusal(attempt(auth, email, password)), code)
  }
})

test('a new password signs out other devices, and a reset link works once', async () => {
  const phone = connect(server.origin).auth
  const tablet = connect(server.origin).auth
  const {user} = await createUserWithEmailAndPassword(phone, 'dan@example.org', 'first one')
  await signInWithEmailAndPassword(tablet, 'dan@example.org', 'first one')
  await updatePassword(user, 'second one')
  await updateEmail(user, 'daniel@example.org')
  await user.getIdToken(true)
  assert.equal(await refusal(tablet.currentUser?.getIdToken(true) ?? Promise.resolve()), 'auth/user-token-expired')

  await sendPasswordResetEmail(phone, 'daniel@example.org')
  const [mail] = await (await fetch(`${server.origin}/local/outbox`)).json()
  const code = new URL(mail.link).searchParams.get('code') ?? ''
  const form = {method: 'POST', body: new URLSearchParams({code, password: 'third one'})}
  assert.match(await (await fetch(mail.link, form)).text(), /Your new password is set/)
  assert.equal(await refusal(confirmPasswordReset(phone, code, 'fourth one')), 'auth/invalid-action-code')
  await signInWithEmailAndPassword(phone, 'daniel@example.org', 'third one')
})

test('only tokens of this server count', async () => {
  const own = new Accounts(new Tree())
  const {auth} = connect(server.origin)
  assert.equal(await refusal(signInWithCustomToken(auth, own.customToken('dan'))), 'auth/invalid-custom-token')

  const account = own.signInWithCustomToken(own.customToken('dan'))
  const {idToken, refreshToken} = own.session(account)
  assert.equal(own.userOf(idToken)?.uid, 'dan')
  const [, content] = idToken.split('.')
  for (const token of [refreshToken, `${content}`, `e30.${content}.`, '', 'a.b.c'])
    assert.equal(own.userOf(token), null)
})
