import {readFile} from 'node:fs/promises'
import {join} from 'node:path'
import type {WebSocket} from 'ws'
import {platform} from '../builds/settings.ts'
import {Accounts, hashed} from './accounts.ts'
import {markSeededMessages} from './api/chats.ts'
import type {Seed, ServerContext} from './api/contract.ts'
import {background, endpoints} from './api/endpoints.ts'
import {recordFeedScreens} from './api/feeds.ts'
import {receiveInvited} from './api/joining.ts'
import {endMembership} from './api/leaving.ts'
import {copyAllMembers, copyMembers} from './api/memberCopies.ts'
import {recordReceivers} from './api/notifications.ts'
import {consentPage} from './api/partner/ownAccount.ts'
import {hasPrivilege, isStaff} from './api/privileges.ts'
import {clientWriteLimits, endpointWriteLimits, isWithinSizeLimits} from './api/sizeLimits.ts'
import {everySecond} from './backgroundJobs.ts'
import {cloud, type Received} from './cloud.ts'
import {connectProcessor} from './connectProcessor.ts'
import {contentTypeOf} from './contentTypes.ts'
import {splitPath} from './database/keys.ts'
import {Listeners} from './database/listeners.ts'
import {serveClient} from './database/socket.ts'
import {Tree, type Write} from './database/tree.ts'
import {WriteAheadLog} from './database/writeAheadLog.ts'
import {examplePage, isExample} from './examplePage.ts'
import {Faults} from './faults.ts'
import {Files} from './files.ts'
import {google} from './google/google.ts'
import {HTTPError, json, type Reply, type Request} from './http.ts'
import {IdempotentReplies} from './idempotentReplies.ts'
import {newPassword} from './newPassword.ts'
import {Outbox} from './outbox.ts'
import {pagesPath} from './processor/pageURLs.ts'
import {type Json, RefusedError} from './records.ts'
import {accessBy, readRules} from './rules/rules.ts'
import {schoolAccount} from './schoolAccount.ts'
import {signIn} from './signIn.ts'
import {webApp} from './web.ts'
import {wrenfieldSite} from './wrenfield/pages.ts'
import {pictures} from './wrenfield/pictures.ts'
import {pictureStore, site} from './wrenfield/urls.ts'

type Answer = (request: Request) => Reply | Promise<Reply>

const rulesFile = new URL('../database.rules.json', import.meta.url)
const maxReceived = 1000

type Options = {seed?: Seed | undefined; web?: string | undefined; rules?: Json | undefined}

/** Assembles everything that the server offers at this origin, with its data in one folder. */
export async function openBackend(folder: string, origin: string, {seed, web, rules}: Options) {
  const records = new Tree()
  const recordsLog = new WriteAheadLog(join(folder, 'records.log'), records)
  const own = new Tree()
  const ownLog = new WriteAheadLog(join(folder, 'server.log'), own)

  const accounts = new Accounts(own)
  const designs = (uid: string, appID: string) =>
    hasPrivilege(records, appID, {uid, staff: isStaff(uid)}, 'GlobalConfig')
  const files = new Files(join(folder, 'files'), own, accounts, designs)
  const faults = new Faults()
  const received: Received[] = []
  const now = () => new Date()
  const payments = connectProcessor({records, accounts, now}, origin)
  const allowed = rules === undefined ? readRules(rulesFile) : accessBy(rules)
  const context: ServerContext = {
    records,
    mayRead: (uid, path) => allowed.mayRead({uid, email: '', claims: {}}, records.root, splitPath(path), null),
    home: origin,
    send: message => outbox.send(message),
    accounts,
    processor: payments.processor,
    now,
  }

  if (seed && records.root === null) await plant(seed, origin, records, accounts, files)
  if (!records.get('/memberCards') || !records.get('/memberDetails')) copyAllMembers(records)
  if (!records.get('/notificationReceivers')) recordReceivers(records)
  const outbox = new Outbox(records)

  const note = (request: Received) => {
    received.push(request)
    if (received.length > maxReceived) received.shift()
  }
  const client = signIn(accounts, context.send, origin)
  const pages: Record<string, Answer> = {
    '/local/outbox': ({headers}) => (headers.accept?.includes('text/html') ? outbox.page() : json(outbox.list())),
    '/local/requests': () => json(received.map(request => ({...request, body: JSON.parse(request.body)}))),
    '/local/fault': request => faults.set(request),
    '/local/new-password': newPassword(accounts),
    [consentPage]: schoolAccount(context),
  }
  const families: [start: string, answer: Answer][] = [
    ['/identitytoolkit.googleapis.com/', client],
    ['/securetoken.googleapis.com/', client],
    [pagesPath, payments.pages],
    ['/v0/', request => files.answer(request)],
    ['/api/', cloud({endpoints, context, accounts, idempotentReplies: new IdempotentReplies(records), faults, note})],
    ...google(context.send, faults),
    [site, wrenfieldSite(context)],
    [pictureStore, pictures],
  ]

  const app = web === undefined ? null : webApp(web)

  const listeners = new Listeners(records)
  // In the same transaction that stores a screen: otherwise the editor of another screen could take over its feed in
  // between.
  records.triggers.add(writes => recordFeedScreens(records, appsWithNewScreens(writes)))
  records.triggers.add((writes, before) => endMembership(records, writes, before))
  records.triggers.add(writes => receiveInvited(records, writes))
  records.triggers.add(writes => copyMembers(records, writes))
  records.triggers.add((writes, before) => {
    if (!isWithinSizeLimits(endpointWriteLimits, writes, before, records.root))
      throw new RefusedError('This would be too much for one record.')
  })
  const access = faults.over({
    ...allowed,
    mayWrite: (user, before, after, writes, now) =>
      isWithinSizeLimits(clientWriteLimits, writes, before, after) &&
      allowed.mayWrite(user, before, after, writes, now),
  })
  const jobs = [...background.map(job => (until: number) => job(context, until)), ...payments.background]
  const timers = jobs.map(job => everySecond(job))

  return {
    async respond(request: Request): Promise<Reply> {
      const page = Object.hasOwn(pages, request.path) ? pages[request.path] : undefined
      const answer = page ?? families.find(([start]) => request.path.startsWith(start))?.[1]
      if (answer) return answer(request)
      if (isExample(request)) return examplePage(records, request)
      if (!app || request.path.startsWith('/local/')) throw new HTTPError(404, 'Nothing is here.')
      return app(request)
    },
    converse: (socket: WebSocket, host: string) =>
      serveClient(socket, host, {tree: records, listeners, access, accounts}),
    close() {
      for (const timer of timers) clearInterval(timer)
      recordsLog.close()
      ownLog.close()
    },
  }
}

function appsWithNewScreens(writes: Write[]) {
  const place = ['apps', null, 'content', 'allPortals', 'content']
  const ofScreens = writes.filter(({keys}) => place.every((name, at) => !name || !keys[at] || keys[at] === name))
  return [...new Set(ofScreens.flatMap(({keys: [, appID]}) => appID ?? []))]
}

const seededSecrets = new Map<string, ReturnType<typeof hashed>>()

/** All accounts of a seed share a public password, so it is hashed only once. */
function hashedOnce(password: string) {
  const secret = seededSecrets.get(password) ?? hashed(password)
  seededSecrets.set(password, secret)
  return secret
}

/** Writes the records last and in one transaction: if this is interrupted, the next start repeats it. */
async function plant(seed: Seed, origin: string, records: Tree, accounts: Accounts, files: Files): Promise<void> {
  await Promise.all(seed.accounts.map(account => accounts.byID(account.uid) ?? accounts.create(account, hashedOnce)))
  const addresses = new Map<unknown, string>()
  for (const [path, file] of Object.entries(seed.files ?? {})) {
    const {downloadTokens} = await files.store(path, await readFile(file), {contentType: contentTypeOf(file)})
    const url = `${origin}/v0/b/${platform.backend.projectId}/o/${encodeURIComponent(path)}`
    addresses.set(`stored:${path}`, `${url}?alt=media&token=${downloadTokens}`)
  }
  const withAddresses = (_: string, value: Json) => addresses.get(value) ?? value
  records.transaction(() => {
    records.update({'/': JSON.parse(JSON.stringify(seed.records), withAddresses)})
    recordFeedScreens(records)
    markSeededMessages(records)
  })
}
