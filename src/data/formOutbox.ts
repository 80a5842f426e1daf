import dayjs from 'dayjs'
import {getDatabaseAppID} from '#/core/currentApp'
import {submitForm} from '#/core/googleForms'
import {newIdempotencyKey} from '#/core/idempotencyKey'
import {RefusedError} from '#/core/outcomes'
import type {FormAnswers} from '#/core/records'
import {showAlert} from '#/device/alert'
import {withLock} from '#/device/withLock'
import {apiPostAuthenticated} from './cloud'
import {onConnected} from './connection'
import {givePlaceBack, type TakenPlace} from './forms'
import {pendingStore} from './pendingStore'
import {getUserID} from './signIn'

type About = {
  /** The form's title, as users know it. */
  title: string
  /** Places that were reserved with these answers. They are released if the answers definitely don't arrive. */
  places?: TakenPlace[]
}

/** Answers in the outbox: to one of the app's own forms, or to an outside form, whose URL contains them. */
type Submission = About & {at: number} & (
    | {databaseAppID: string; formID: string; answers: FormAnswers; key: string; copy?: string}
    | {address: string}
  )

const store = pendingStore<Submission>(
  'formAnswers',
  sent => sent.at && ('address' in sent ? sent.address : sent.formID),
)

/** Callbacks for answers that were submitted since the app started, by storage key. */
const senders = new Map<string, {by: string; arrived: () => void; refused: (reason: RefusedError) => void}>()

const hour = 3600_000
/** After half a day, the user decides whether the answers should still be sent. */
const isOld = ({at}: Submission) => at < Date.now() - 12 * hour

async function deliver(sent: Submission) {
  if ('address' in sent) return void (await submitForm(sent.address))
  const {databaseAppID, formID, answers, key, copy, title} = sent
  const reply = await apiPostAuthenticated('post-form-response', {databaseAppID, formID, answers}, {key})
  if (reply.success === false) throw new RefusedError(reply.message)
  // Only after success, so that a retry doesn't create a second copy.
  if (copy) sendToOutsideForm(copy, {title}).catch(() => {})
}

const giveBack = ({places = []}: Submission) => Promise.allSettled(places.map(givePlaceBack))

async function refuse(storageKey: string, sent: Submission, reason: RefusedError) {
  await Promise.all([store.remove(storageKey), giveBack(sent)])
  const sender = senders.get(storageKey)
  if (sender) sender.refused(reason)
  else showAlert('Uh oh! 😕', `Your answers to "${sent.title}" couldn't be sent. ${reason.message}`.trim())
}

/** Sends all pending answers, those to the same form in order. Returns whether some are still pending. */
async function sendAll() {
  const [uid, stuck] = [getUserID(), new Set<string | undefined>()]
  for (const [storageKey, sent] of await store.loadAll()) {
    const form = 'address' in sent ? sent.address.split('?')[0] : sent.formID
    if (isOld(sent) || stuck.has(form)) continue
    if (getUserID() !== uid) return false
    try {
      await deliver(sent)
      await store.remove(storageKey)
    } catch (error) {
      // Without a response the answers stay pending: an outside form may get them twice, which is better than never.
      if (error instanceof RefusedError) await refuse(storageKey, sent, error)
      else stuck.add(form)
    }
  }
  // Includes answers that another tab has sent.
  const before = [...senders]
  const waiting = new Set((await store.loadAll()).map(([storageKey]) => storageKey))
  for (const [storageKey, {by, arrived}] of before) if (by === uid && !waiting.has(storageKey)) arrived()
  return stuck.size > 0
}

const [minRetryDelay, maxRetryDelay] = [2000, 30_000]
let retryDelay = minRetryDelay
let timer: ReturnType<typeof setTimeout> | undefined
let sending: Promise<void> = Promise.resolve()

function send() {
  clearTimeout(timer)
  sending = sending.then(async () => {
    const isWaiting = await withLock('formAnswers', sendAll).catch(() => true)
    clearTimeout(timer)
    retryDelay = isWaiting ? Math.min(2 * retryDelay, maxRetryDelay) : minRetryDelay
    if (isWaiting) timer = setTimeout(send, retryDelay)
  })
}

/**
 * Resolves once the answers have arrived, and rejects if they are refused. Until then they are stored on this device
 * and sent automatically, even after a restart.
 */
async function saveAndSend(sent: Submission) {
  const by = getUserID()
  // Answers of visitors aren't stored: visitors may never come back.
  if (!by) return deliver(sent)
  const storageKey = store.keyFor()
  try {
    await store.save(storageKey, sent)
  } catch {
    return deliver(sent)
  }
  const arrival = new Promise<void>((arrived, refused) => senders.set(storageKey, {by, arrived, refused}))
  send()
  return arrival.finally(() => senders.delete(storageKey))
}

/** Sends the answers of a form screen. `copy` is the URL of an outside form that also gets them. */
export const postFormResponse = (formID: string, answers: FormAnswers, about: About & {copy?: string}) =>
  saveAndSend({...about, at: Date.now(), databaseAppID: getDatabaseAppID(), formID, answers, key: newIdempotencyKey()})

export const sendToOutsideForm = (url: string, about: About) => saveAndSend({...about, at: Date.now(), address: url})

const stillHolds = ({title, at}: Submission) =>
  new Promise<boolean>(answer =>
    showAlert(
      'Send this now?',
      `There was no connection for your answers to "${title}" on ${dayjs(at).format('dddd, MMMM D')}, so they still wait here.`,
      [
        {text: 'Discard', style: 'destructive', onPress: () => answer(false)},
        {text: 'Send', onPress: () => answer(true)},
      ],
    ),
  )

let listens = false

/** Sends answers that are pending from earlier runs of the app, and from then on whenever the connection returns. */
export async function flushFormOutbox() {
  send()
  if (!listens) onConnected(send)
  listens = true
  for (const [storageKey, sent] of await store.loadAll()) {
    if (!isOld(sent)) continue
    const isMeant = await stillHolds(sent)
    // Another tab may have asked, too.
    if (!(await store.load(storageKey))) continue
    if (isMeant) await store.save(storageKey, {...sent, at: Date.now()})
    else await Promise.all([store.remove(storageKey), giveBack(sent)])
  }
  send()
}

/** Whether this user has unsent answers on this device. */
export const hasUnsentAnswers = async () => (await store.loadAll()).length > 0
