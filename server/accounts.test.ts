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
import {get, onValue, ref, set} from 'firebase/database'
import {Accounts} from './accounts.ts'
import {Tree} from './database/tree.ts'
import {connect, openServer} from './testClient.ts'

let server: Awaited<ReturnType<typeof openServer>>
before(async () => {
  server = await openServer()
})
after(() => server.close())

const errorCodeOf = (attempt: Promise<unknown>) =>
  attempt.then(
    () => 'none',
    error => error.code,
  )

test('refused sign-ups and sign-ins have the error codes of Firebase', async () => {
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
    [createUserWithEmailAndPassword, `${'x'.repeat(3000)}@example.org`, 'acorns', 'auth/invalid-email'],
  ]
  for (const [attempt, email, password, code] of cases) {
    assert.equal(await errorCodeOf(attempt(auth, email, password)), code)
  }
})

test('changing e-mail and password signs out all other devices, and a reset link works once', async () => {
  const [phone, tablet] = [connect(server.origin), connect(server.origin)]
  const {user} = await createUserWithEmailAndPassword(phone.auth, 'dan@example.org', 'first one')
  await signInWithEmailAndPassword(tablet.auth, 'dan@example.org', 'first one')
  const record = `users/${user.uid}`
  const refusals = [phone, tablet].map(({database}) => {
    const {promise, resolve} = Promise.withResolvers<string>()
    onValue(
      ref(database, record),
      () => {},
      () => resolve('refused'),
    )
    return promise
  })
  for (const {database} of [phone, tablet]) await get(ref(database, record))

  await updatePassword(user, 'second one')
  await set(ref(phone.database, `${record}/firstName`), 'Dan')
  await updateEmail(user, 'daniel@example.org')
  await user.getIdToken(true)
  await set(ref(phone.database, `${record}/firstName`), 'Daniel')
  await refusals[1]
  assert.equal(await Promise.race([refusals[0], 'open']), 'open')
  assert.equal(tablet.auth.currentUser, null)

  const idToken = await user.getIdToken()
  await sendPasswordResetEmail(tablet.auth, 'daniel@example.org')
  const [mail] = await (await fetch(`${server.origin}/local/outbox`)).json()
  const code = new URL(mail.link).searchParams.get('code') ?? ''
  const form = {method: 'POST', body: new URLSearchParams({code, password: 'third one'})}
  assert.match(await (await fetch(mail.link, form)).text(), /Your new password is set/)
  assert.equal(await errorCodeOf(confirmPasswordReset(tablet.auth, code, 'fourth one')), 'auth/invalid-action-code')
  // A token from before the reset can't change the password any more.
  const update = `${server.origin}/identitytoolkit.googleapis.com/v1/accounts:update`
  const thief = await fetch(update, {method: 'POST', body: JSON.stringify({idToken, password: 'mine now'})})
  assert.equal((await thief.json()).error?.message, 'TOKEN_EXPIRED')
  const session = await signInWithEmailAndPassword(tablet.auth, 'daniel@example.org', 'third one')
  assert.ok(session.user.emailVerified, 'the link has confirmed the address')
})

test('only valid tokens of the same server sign somebody in', async () => {
  const otherAccounts = new Accounts(new Tree())
  const {auth} = connect(server.origin)
  assert.equal(
    await errorCodeOf(signInWithCustomToken(auth, otherAccounts.customToken('dan'))),
    'auth/invalid-custom-token',
  )

  const account = otherAccounts.signInWithCustomToken(otherAccounts.customToken('dan'))
  const {idToken, refreshToken} = otherAccounts.session(account)
  assert.equal(otherAccounts.userOf(idToken)?.uid, 'dan')
  const [, content] = idToken.split('.')
  // A refresh token, and texts without a valid signature.
  for (const token of [refreshToken, `${content}`, `e30.${content}.`, '', 'a.b.c'])
    assert.equal(otherAccounts.userOf(token), null)
})
