import {clientAs} from './testClients'

/** An admin's client. Its requests to the cloud API wait for `prove`, which returns the token. */
async function phone() {
  const {auth, Database, ...others} = await clientAs('priya@example.org', 'OtterCreekElementary')
  const user = auth.currentUser
  if (!user) throw new Error('Nobody is signed in.')
  const token = await user.getIdToken()
  let prove = () => {}
  const proof = new Promise<string>(resolve => {
    prove = () => resolve(token)
  })
  const renewals = jest.spyOn(user, 'getIdToken').mockReturnValue(proof)
  const requests = jest.spyOn(global, 'fetch')
  return {...others, Database, ask: Database.fetchStripeConnectedAccountProducts, prove, renewals, requests}
}

afterEach(() => jest.restoreAllMocks())

test.each<[string, number, (used: Awaited<ReturnType<typeof phone>>) => unknown]>([
  ['at once', 1, () => {}],
  ['in another app', 2, ({setDatabaseAppID}) => setDatabaseAppID('MapleHollowSchool')],
  ['as somebody else', 2, ({signIn}) => signIn('admin@example.org')],
  [
    'after the first question has gone out',
    2,
    ({prove}) => {
      prove()
      return new Promise(setImmediate)
    },
  ],
])('who asks the same again %s: %d requests', async (_, count, meanwhile) => {
  const used = await phone()
  const first = used.ask()
  await meanwhile(used)
  const second = used.ask()
  used.prove()
  await Promise.allSettled([first, second])
  expect(used.requests).toHaveBeenCalledTimes(count)
})

test('concurrent requests share one token refresh, and callers who share a reply get copies', async () => {
  const {Database, ask, prove, renewals} = await phone()
  const asked = Promise.all([ask(), ask(), Database.stripeConnectedAccountFetchAllInvoices()])
  prove()
  const [mine, others] = await asked
  expect(renewals).toHaveBeenCalledTimes(1)
  mine.data.length = 0
  expect(others.data).not.toEqual([])
})

test('a failure rejects all concurrent callers, but no later one', async () => {
  const {ask, prove, requests} = await phone()
  requests.mockRejectedValueOnce(new Error('fetch failed'))
  const asked = Promise.allSettled([ask(), ask()])
  prove()
  expect((await asked).map(({status}) => status)).toEqual(['rejected', 'rejected'])
  await expect(ask()).resolves.toHaveProperty('data')
})
