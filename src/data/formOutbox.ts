import dayjs from 'dayjs'
import {getDatabaseAppID} from '#/core/currentApp'
import {submitForm} from '#/core/googleForms'
import {newIdempotencyKey} from '#/core/idempotencyKey'
import {RefusedError} from '#/core/outcomes'
import type {FormAnswers} from '#/core/records'
import {showAlert} from '#/device/alert'
import {withCrossTabLock} from '#/device/withCrossTabLock'
import {apiPostAuthenticated} from './cloud'
import {onConnected} from './connection'
import {type ReservedPlace, releasePlace} from './forms'
import {pendingStore} from './pendingStore'
import {getUserID} from './signIn'

type FormInfo = {
  /** The form's title, as users know it. */
  title: string
  /** Places that were reserved with these answers. They are released if the answers definitely don't arrive. */
  places?: ReservedPlace[]
}

/**
 * Answers in the outbox:
 * - Answers to one of the app's own forms. With `copy`, an outside form (a Google Form) gets them, too: `copy` is the
 *   URL that submits them there.
 * - Answers to an outside form only. `address` is the URL that submits them.
 */
type Submission = FormInfo & {at: number} & (
    | {databaseAppID: string; formID: string; answers: FormAnswers; key: string; copy?: string}
    | {address: string}
  )

const isValid = (submission: Submission) =>
  Boolean(submission.at && ('address' in submission ? submission.address : submission.formID))

const store = pendingStore('formAnswers', isValid)

/** Callbacks for answers that were submitted since the app started, by storage key. */
const callbacks = new Map<string, {userID: string; onArrival: () => void; onRefusal: (reason: RefusedError) => void}>()

const hour = 3600_000
/** After half a day, the user decides whether the answers should still be sent. */
const isOld = ({at}: Submission) => at < Date.now() - 12 * hour

async function deliver(submission: Submission) {
  if ('address' in submission) return void (await submitForm(submission.address))
  const {databaseAppID, formID, answers, key, copy, title} = submission
  const reply = await apiPostAuthenticated('post-form-response', {databaseAppID, formID, answers}, {key})
  if (reply.success === false) throw new RefusedError(reply.message)
  // Send the copy only after success, so that a retry doesn't create a second one.
  if (copy) sendToOutsideForm(copy, {title}).catch(() => {})
}

const releasePlaces = ({places = []}: Submission) => Promise.allSettled(places.map(releasePlace))

async function handleRefusal(storageKey: string, submission: Submission, reason: RefusedError) {
  await Promise.all([store.remove(storageKey), releasePlaces(submission)])
  const callback = callbacks.get(storageKey)
  if (callback) callback.onRefusal(reason)
  else showAlert('Uh oh! 😕', `Your answers to "${submission.title}" couldn't be sent. ${reason.message}`.trim())
}

/** Sends the pending answers that aren't old, those to the same form in order. Returns whether some must be retried. */
async function sendAll() {
  const [uid, blockedForms] = [getUserID(), new Set<string | undefined>()]
  for (const [storageKey, submission] of await store.loadAll()) {
    const form = 'address' in submission ? submission.address.split('?')[0] : submission.formID
    if (isOld(submission) || blockedForms.has(form)) continue
    // Another user has signed in, whose own outbox is sent separately.
    if (getUserID() !== uid) return false
    try {
      await deliver(submission)
      await store.remove(storageKey)
    } catch (error) {
      // Without a response the answers stay pending: an outside form may get them twice, which is better than never.
      if (error instanceof RefusedError) await handleRefusal(storageKey, submission, error)
      else blockedForms.add(form)
    }
  }
  // Resolve the promises of all answers that are no longer stored, including those that another tab has sent. Read the
  // callbacks before the outbox: answers may be submitted meanwhile.
  const callbacksBefore = [...callbacks]
  const pendingKeys = new Set((await store.loadAll()).map(([storageKey]) => storageKey))
  for (const [storageKey, {userID, onArrival}] of callbacksBefore)
    if (userID === uid && !pendingKeys.has(storageKey)) onArrival()
  return blockedForms.size > 0
}

const [minRetryDelay, maxRetryDelay] = [2000, 30_000]
let retryDelay = minRetryDelay
let timer: ReturnType<typeof setTimeout> | undefined
let sending: Promise<void> = Promise.resolve()

function send() {
  sending = sending.then(async () => {
    const isPending = await withCrossTabLock('formAnswers', sendAll).catch(() => true)
    clearTimeout(timer)
    if (isPending) timer = setTimeout(send, retryDelay)
    retryDelay = isPending ? Math.min(2 * retryDelay, maxRetryDelay) : minRetryDelay
  })
}

/**
 * Resolves once the answers have arrived, and rejects if they are refused. Until then they are stored on this device
 * and sent automatically, even after a restart.
 */
async function saveAndSend(submission: Submission) {
  const userID = getUserID()
  // Answers of visitors aren't stored: visitors may never come back.
  if (!userID) return deliver(submission)
  const storageKey = store.keyFor()
  try {
    await store.save(storageKey, submission)
  } catch {
    // The device can't store the answers, so this is the only attempt.
    return deliver(submission)
  }
  const arrival = new Promise<void>((onArrival, onRefusal) => callbacks.set(storageKey, {userID, onArrival, onRefusal}))
  send()
  return arrival.finally(() => callbacks.delete(storageKey))
}

/** Sends the answers of a form screen. `copy` is the URL of an outside form that also gets them. */
export const postFormResponse = (formID: string, answers: FormAnswers, info: FormInfo & {copy?: string}) =>
  saveAndSend({...info, at: Date.now(), databaseAppID: getDatabaseAppID(), formID, answers, key: newIdempotencyKey()})

export const sendToOutsideForm = (url: string, info: FormInfo) => saveAndSend({...info, at: Date.now(), address: url})

const confirmOldAnswers = ({title, at}: Submission) =>
  new Promise<boolean>(resolve =>
    showAlert(
      'Send this now?',
      `There was no connection for your answers to "${title}" on ${dayjs(at).format('dddd, MMMM D')}, so they still wait here.`,
      [
        {text: 'Discard', style: 'destructive', onPress: () => resolve(false)},
        {text: 'Send', onPress: () => resolve(true)},
      ],
    ),
  )

let isListening = false

/** Sends answers that are pending from earlier runs of the app, and from then on whenever the connection returns. */
export async function flushFormOutbox() {
  send()
  if (!isListening) onConnected(send)
  isListening = true
  for (const [storageKey, submission] of await store.loadAll()) {
    if (!isOld(submission)) continue
    const isConfirmed = await confirmOldAnswers(submission)
    // Another tab may have asked the same question, and handled the answers already.
    if (!(await store.load(storageKey))) continue
    if (isConfirmed) await store.save(storageKey, {...submission, at: Date.now()})
    else await Promise.all([store.remove(storageKey), releasePlaces(submission)])
  }
  send()
}

/** Whether this user has unsent answers on this device. */
export const hasUnsentAnswers = async () => (await store.loadAll()).length > 0
