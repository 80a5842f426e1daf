import type {EndpointName} from '#/core/endpoints'
import {Accounts} from '../accounts.ts'
import {connectProcessor} from '../connectProcessor.ts'
import {splitPath} from '../database/keys.ts'
import {Tree} from '../database/tree.ts'
import {type Json, RefusedError} from '../records.ts'
import {compileRules} from '../rules/rules.ts'
import demo from '../seeds/demo.ts'
import {accounts, type Person, uidOf} from '../seeds/people.ts'
import {accessRules} from './accessRules.ts'
import {idIn} from './body.ts'
import {asEndpoint, type Call, type OutboxMessage, type ServerContext} from './contract.ts'
import {endpoints} from './endpoints.ts'
import {assignFeedsToScreens} from './feeds.ts'
import {isStaff, type SignedInCall} from './privileges.ts'

export const appID = 'MapleHollowSchool'
export const inSchool = (path: string) => `/apps/${appID}/${path}`

const origin = 'http://127.0.0.1'

/** The demo school and the other demo apps, with an outbox of their own and a clock that tests can move. */
export function openSchool() {
  const records = new Tree()
  records.update({'/': demo.records})
  assignFeedsToScreens(records)
  const sent: OutboxMessage[] = []
  const accountRecords = new Tree()
  accountRecords.update({
    accounts: Object.fromEntries(Object.values(accounts).map(each => [each.uid, {...each, validSince: 0}])),
  })
  let now = new Date()
  const accountStore = new Accounts(accountRecords)
  const payments = connectProcessor({records, accounts: accountStore, now: () => now}, origin)
  const {mayRead} = compileRules(accessRules.rules ?? null)
  const context: ServerContext = {
    records,
    mayRead: (uid, path) => mayRead({uid, email: '', claims: {}}, records.root, splitPath(path), null),
    ownURL: origin,
    send: message => sent.push(message),
    accounts: accountStore,
    processor: payments.processor,
    now: () => now,
  }

  return {
    context,
    records,
    sent,
    /** Runs the payment processor's background jobs. */
    runProcessorJobs: () => payments.runDueJobs(),
    /** Opens one of the payment processor's pages, or submits its form. */
    open(url: string, form?: Record<string, string>) {
      const {pathname, searchParams} = new URL(url)
      return payments.pages({
        method: form ? 'POST' : 'GET',
        path: pathname,
        query: searchParams,
        headers: {},
        ip: '',
        origin,
        body: async () => Buffer.from(new URLSearchParams(form).toString()),
      })
    },
    advanceTime: (ms: number) => {
      now = new Date(now.getTime() + ms)
    },
    /**
     * Sends a request as this person, or as a visitor if `person` is null, and returns the reply. If the request is
     * refused, the reply has `success: false` and the message for the user.
     */
    async sendRequest(
      person: Person | null,
      name: EndpointName,
      body: Record<string, unknown> = {},
      idempotencyKey?: string,
    ): Promise<Json> {
      const endpoint = asEndpoint(endpoints[name])
      const caller = person && {...accounts[person], staff: isStaff(uidOf(person))}
      const call: Call<string> = {
        ...context,
        body: {databaseAppID: appID, ...body},
        get appID() {
          return idIn(this, 'databaseAppID')
        },
        ip: 'a test',
        origin,
        device: person ?? 'a visitor',
        idempotencyKey,
      }
      try {
        const run = () => endpoint.run(Object.assign(call, caller && {caller}) as SignedInCall<string>)
        const reply = await records.transaction(run)
        // An endpoint that has to wait for something returns a function, which then makes the changes.
        const answer = typeof reply === 'function' ? records.transaction(() => reply()) : reply
        return JSON.parse(JSON.stringify(answer ?? {success: true}))
      } catch (error) {
        if (error instanceof RefusedError) return {success: false, message: error.message}
        throw error
      }
    },
  }
}
