import {clientAs} from './testClients'

/** An admin's client whose requests to the cloud API wait for a new token until `releaseToken` is called. */
async function clientWaitingForToken() {
  const {auth, Database, ...other} = await clientAs('priya@example.org', 'OtterCreekElementary')
  const user = auth.currentUser
  if (!user) throw new Error('Nobody is signed in.')
  const token = await user.getIdToken()
  let releaseToken = () => {}
  const pendingToken = new Promise<string>(resolve => {
    releaseToken = () => resolve(token)
  })
  const tokenRefreshes = jest.spyOn(user, 'getIdToken').mockReturnValue(pendingToken)
  const requests = jest.spyOn(global, 'fetch')
  return {
    ...other,
    Database,
    fetchProducts: Database.fetchStripeConnectedAccountProducts,
    releaseToken,
    tokenRefreshes,
    requests,
  }
}

afterEach(() => jest.restoreAllMocks())

test.each<[string, number, (client: Awaited<ReturnType<typeof clientWaitingForToken>>) => unknown]>([
  ['immediately', 1, () => {}],
  ['in another app', 2, ({setDatabaseAppID}) => setDatabaseAppID('MapleHollowSchool')],
  ['as another user', 2, ({signIn}) => signIn('admin@example.org')],
  [
    'after the first request was sent',
    2,
    ({releaseToken}) => {
      releaseToken()
      return new Promise(setImmediate)
    },
  ],
])('two identical reads, the second one started %s, send %d request(s)', async (_, count, meanwhile) => {
  const client = await clientWaitingForToken()
  const first = client.fetchProducts()
  await meanwhile(client)
  const second = client.fetchProducts()
  client.releaseToken()
  await Promise.allSettled([first, second])
  expect(client.requests).toHaveBeenCalledTimes(count)
})

test('concurrent requests share one token refresh, and callers who share a reply get copies', async () => {
  const {Database, fetchProducts, releaseToken, tokenRefreshes} = await clientWaitingForToken()
  const replies = Promise.all([fetchProducts(), fetchProducts(), Database.stripeConnectedAccountFetchAllInvoices()])
  releaseToken()
  const [mine, other] = await replies
  expect(tokenRefreshes).toHaveBeenCalledTimes(1)
  mine.data.length = 0
  expect(other.data).not.toEqual([])
})

test('a failure rejects all concurrent callers, but no later one', async () => {
  const {fetchProducts, releaseToken, requests} = await clientWaitingForToken()
  requests.mockRejectedValueOnce(new Error('fetch failed'))
  const replies = Promise.allSettled([fetchProducts(), fetchProducts()])
  releaseToken()
  expect((await replies).map(({status}) => status)).toEqual(['rejected', 'rejected'])
  await expect(fetchProducts()).resolves.toHaveProperty('data')
})
