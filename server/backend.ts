import {readFile} from 'node:fs/promises'
import {join} from 'node:path'
import type {WebSocket} from 'ws'
import {platform} from '../builds/settings.ts'
import {Accounts, hashPassword} from './accounts.ts'
import {markSeededMessagesAsNotified} from './api/chats.ts'
import type {Seed, ServerContext} from './api/contract.ts'
import {backgroundJobs, endpoints} from './api/endpoints.ts'
import {assignFeedsToScreens} from './api/feeds.ts'
import {redeemInvitations} from './api/joining.ts'
import {cleanUpAfterRemovedMembers} from './api/leaving.ts'
import {createMemberCopies, updateMemberCopies} from './api/memberCopies.ts'
import {recordRecipients} from './api/notifications.ts'
import {consentPath} from './api/partner/ownAccount.ts'
import {hasPrivilege, isStaff} from './api/privileges.ts'
import {clientWriteLimits, endpointWriteLimits, isWithinSizeLimits} from './api/sizeLimits.ts'
import {authenticationService} from './authenticationService.ts'
import {everySecond} from './backgroundJobs.ts'
import {cloud, type ReceivedRequest} from './cloud.ts'
import {connectProcessor} from './connectProcessor.ts'
import {contentTypeOf} from './contentTypes.ts'
import {splitPath} from './database/keys.ts'
import {Listeners} from './database/listeners.ts'
import {serveClient} from './database/socket.ts'
import {Tree, type Write} from './database/tree.ts'
import {WriteAheadLog} from './database/writeAheadLog.ts'
import {examplePage, isExampleURL} from './examplePage.ts'
import {Faults} from './faults.ts'
import {Files} from './files.ts'
import {google} from './google/google.ts'
import {HTTPError, json, type Reply, type Request} from './http.ts'
import {IdempotentReplies} from './idempotentReplies.ts'
import {newPasswordPage} from './newPasswordPage.ts'
import {Outbox} from './outbox.ts'
import {processorPagesPath} from './processor/pageURLs.ts'
import {type Json, RefusedError} from './records.ts'
import {compileRules, readRules} from './rules/rules.ts'
import {schoolSignInConsentPage} from './schoolAccount.ts'
import {webApp} from './web.ts'
import {wrenfieldSite} from './wrenfield/pages.ts'
import {serveWrenfieldPicture} from './wrenfield/pictures.ts'
import {wrenfieldPicturesPath, wrenfieldSitePath} from './wrenfield/urls.ts'

type Handler = (request: Request) => Reply | Promise<Reply>

/** The access rules of the database, as they are deployed to a hosted project. */
const rulesFile = new URL('../database.rules.json', import.meta.url)
const maxLoggedRequests = 1000

type Options = {seed?: Seed | undefined; web?: string | undefined; rules?: Json | undefined}

/** Assembles everything that the server offers at this origin, with its data in one folder. */
export async function openBackend(folder: string, origin: string, {seed, web, rules}: Options) {
  const records = new Tree()
  const recordsLog = new WriteAheadLog(join(folder, 'records.log'), records)
  // Accounts and files, which database clients must not reach.
  const internalRecords = new Tree()
  const internalRecordsLog = new WriteAheadLog(join(folder, 'server.log'), internalRecords)

  const accounts = new Accounts(internalRecords)
  const canDesign = (uid: string, appID: string) =>
    hasPrivilege(records, appID, {uid, staff: isStaff(uid)}, 'GlobalConfig')
  const files = new Files(join(folder, 'files'), internalRecords, accounts, canDesign)
  // Failures that tests simulate.
  const faults = new Faults()
  const requestLog: ReceivedRequest[] = []
  const now = () => new Date()
  const payments = connectProcessor({records, accounts, now}, origin)
  const accessRules = rules === undefined ? readRules(rulesFile) : compileRules(rules)
  const context: ServerContext = {
    records,
    mayRead: (uid, path) => accessRules.mayRead({uid, email: '', claims: {}}, records.root, splitPath(path), null),
    ownURL: origin,
    send: message => outbox.send(message),
    accounts,
    processor: payments.processor,
    now,
  }

  if (seed && records.root === null) await storeSeed(seed, origin, records, accounts, files)
  // Seeds and the data of older servers lack these records, which are derived from others.
  if (!records.get('/memberCards') || !records.get('/memberDetails')) createMemberCopies(records)
  if (!records.get('/notificationReceivers')) recordRecipients(records)
  const outbox = new Outbox(records)

  const logRequest = (request: ReceivedRequest) => {
    requestLog.push(request)
    if (requestLog.length > maxLoggedRequests) requestLog.shift()
  }
  const authentication = authenticationService(accounts, context.send, origin)
  const handlersByPath: Record<string, Handler> = {
    '/local/outbox': ({headers}) => (headers.accept?.includes('text/html') ? outbox.page() : json(outbox.list())),
    '/local/requests': () => json(requestLog.map(request => ({...request, body: JSON.parse(request.body)}))),
    '/local/fault': request => faults.set(request),
    '/local/new-password': newPasswordPage(accounts),
    [consentPath]: schoolSignInConsentPage(context),
  }
  const handlersByPrefix: [prefix: string, handler: Handler][] = [
    ['/identitytoolkit.googleapis.com/', authentication],
    ['/securetoken.googleapis.com/', authentication],
    [processorPagesPath, payments.pages],
    ['/v0/', request => files.answer(request)],
    [
      '/api/',
      cloud({
        endpoints,
        context,
        accounts,
        idempotentReplies: new IdempotentReplies(records),
        faults,
        onRequest: logRequest,
      }),
    ],
    ...google(context.send, faults),
    [wrenfieldSitePath, wrenfieldSite(context)],
    [wrenfieldPicturesPath, serveWrenfieldPicture],
  ]

  const serveWebApp = web === undefined ? null : webApp(web)

  const listeners = new Listeners(records)
  // A feed belongs to the first screen that shows it. This is stored in the same transaction as the screen. Otherwise
  // the editor of another screen could take over the feed in between.
  records.triggers.add(writes => assignFeedsToScreens(records, appsWithNewScreens(writes)))
  records.triggers.add((writes, before) => cleanUpAfterRemovedMembers(records, writes, before))
  records.triggers.add(writes => redeemInvitations(records, writes))
  records.triggers.add(writes => updateMemberCopies(records, writes))
  records.triggers.add((writes, before) => {
    if (!isWithinSizeLimits(endpointWriteLimits, writes, before, records.root))
      throw new RefusedError('This would be too much for one record.')
  })
  // Decides what clients may read and write: the access rules, the size limits and the refusals that tests simulate.
  const access = faults.restrict({
    ...accessRules,
    mayWrite: (user, before, after, writes, now) =>
      isWithinSizeLimits(clientWriteLimits, writes, before, after) &&
      accessRules.mayWrite(user, before, after, writes, now),
  })
  const jobs = [...backgroundJobs.map(job => (until: number) => job(context, until)), ...payments.background]
  const timers = jobs.map(job => everySecond(job))

  return {
    async respond(request: Request): Promise<Reply> {
      const exactHandler = Object.hasOwn(handlersByPath, request.path) ? handlersByPath[request.path] : undefined
      const handler = exactHandler ?? handlersByPrefix.find(([prefix]) => request.path.startsWith(prefix))?.[1]
      if (handler) return handler(request)
      if (isExampleURL(request)) return examplePage(records, request)
      if (!serveWebApp || request.path.startsWith('/local/')) throw new HTTPError(404, 'Nothing is here.')
      return serveWebApp(request)
    },
    serveSocket: (socket: WebSocket, host: string) =>
      serveClient(socket, host, {tree: records, listeners, access, accounts}),
    close() {
      for (const timer of timers) clearInterval(timer)
      recordsLog.close()
      internalRecordsLog.close()
    },
  }
}

/** The ids of all apps in which these writes may have added or changed screens. */
function appsWithNewScreens(writes: Write[]) {
  // Null stands for the id of any app. A shorter path is a write of everything below it.
  const pattern = ['apps', null, 'content', 'allPortals', 'content']
  const screenWrites = writes.filter(({keys}) =>
    pattern.every((name, index) => !name || !keys[index] || keys[index] === name),
  )
  return [...new Set(screenWrites.flatMap(({keys: [, appID]}) => appID ?? []))]
}

const hashesByPassword = new Map<string, ReturnType<typeof hashPassword>>()

/** All accounts of a seed share a public password, so it is hashed only once. */
function hashedOnce(password: string) {
  const hash = hashesByPassword.get(password) ?? hashPassword(password)
  hashesByPassword.set(password, hash)
  return hash
}

/**
 * Stores the demo data. The records come last, in one transaction. So if this is interrupted, there are no records yet,
 * and the next start repeats it.
 */
async function storeSeed(seed: Seed, origin: string, records: Tree, accounts: Accounts, files: Files): Promise<void> {
  await Promise.all(seed.accounts.map(account => accounts.byID(account.uid) ?? accounts.create(account, hashedOnce)))
  // The records refer to a file as "stored:" followed by its path. This becomes the file's URL.
  const urls = new Map<unknown, string>()
  for (const [path, file] of Object.entries(seed.files ?? {})) {
    const {downloadTokens} = await files.store(path, await readFile(file), {contentType: contentTypeOf(file)})
    const url = `${origin}/v0/b/${platform.backend.projectId}/o/${encodeURIComponent(path)}`
    urls.set(`stored:${path}`, `${url}?alt=media&token=${downloadTokens}`)
  }
  const insertURL = (_: string, value: Json) => urls.get(value) ?? value
  records.transaction(() => {
    records.update({'/': JSON.parse(JSON.stringify(seed.records), insertURL)})
    assignFeedsToScreens(records)
    markSeededMessagesAsNotified(records)
  })
}
