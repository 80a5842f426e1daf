import {useState, useSyncExternalStore} from 'react'
import {blockUnloadWhile} from '#/device/blockUnloadWhile'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {save} from './save'

type Options = Omit<NonNullable<Parameters<typeof Firebase.uploadMedia>[1]>, 'onProgressUpdate'> & {
  /** The name of the file's type in alerts. */
  noun?: 'picture' | 'PDF' | 'file'
}

/** An upload. It continues when the screen on which the file was picked is closed. */
type Upload = {
  /** The local URI of the file. */
  file: string
  /** Represents the file in stored records, which can't contain a URI of this device. */
  id: string
  options: Options
  percent: number
  hasFailed?: boolean
  /** The user has cancelled the upload. */
  isDropped?: boolean
  /** The permanent URL, once the file is uploaded. */
  url?: string
}

/** Keyed by the file's local URI. */
const uploads = new Map<string, Upload>()
const listeners = new Set<() => void>()

function note(file: string, news: Partial<Upload>) {
  const now = uploads.get(file)
  if (now) uploads.set(file, {...now, ...news})
  for (const listener of [...listeners]) listener()
}

const askToGoOn = (noun = 'file') =>
  new Promise<boolean>(answer =>
    Util.alert(
      `Your ${noun} is stuck`,
      "It isn't getting any further, perhaps because the connection is weak. Would you like to keep trying, or to go on without it?",
      [
        {text: 'Go On Without It', style: 'destructive', onPress: () => answer(false)},
        {text: 'Keep Trying', style: 'cancel', onPress: () => answer(true)},
      ],
    ),
  )

/** Monitors an upload. If it makes no progress for a while, the user may cancel it, which resolves `dropped`. */
function watchProgress(noun?: string) {
  let timeout = 30_000
  let timer: ReturnType<typeof setTimeout> | undefined
  let [isAsking, isOver] = [false, false]
  let drop = () => {}
  const dropped = new Promise<null>(resolve => {
    drop = () => resolve(null)
  })
  const ask = async () => {
    isAsking = true
    timeout *= 2
    if (!(await askToGoOn(noun))) drop()
    isAsking = false
    progress()
  }
  const progress = () => {
    clearTimeout(timer)
    if (!isAsking && !isOver) timer = setTimeout(ask, timeout)
  }
  const end = () => {
    isOver = true
    clearTimeout(timer)
  }
  progress()
  return {dropped, progress, end}
}

/** Starts the upload of a file, once, or again after a failure. */
export function upload(file: string, given?: Options) {
  const known = uploads.get(file)
  if (known && !known.hasFailed) return
  // A retry must use the same app, although another one may be open by now.
  const options = {databaseAppID: School.getDatabaseAppID(), ...(given ?? known?.options)}
  uploads.set(file, {file, id: known?.id ?? Util.generateRandomCode(10), options, percent: 0})
  note(file, {})
  const {noun, ...storing} = options
  const {dropped, progress, end} = watchProgress(noun)
  const onProgressUpdate = (percent: number) => {
    progress()
    note(file, {percent})
  }
  const sending = Promise.race([Firebase.uploadMedia(file, {...storing, onProgressUpdate}), dropped]).finally(end)
  blockUnloadWhile(sending, `a ${noun ?? 'file'} that is on its way`).then(
    url => note(file, url === null ? {hasFailed: true, isDropped: true} : {url}),
    () => note(file, {hasFailed: true}),
  )
}

export function listenToUploads(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export const findUpload = (fits: (upload: Upload) => boolean) => [...uploads.values()].find(fits)

/** The state of an upload. Undefined for a file that wasn't uploaded from here. */
export const useUpload = (file = '') => useSyncExternalStore(listenToUploads, () => uploads.get(file))

export const isRunning = (upload?: Upload) => upload !== undefined && !upload.url && !upload.hasFailed

const endOf = (file: string) =>
  new Promise<Upload | undefined>(resolve => {
    const look = () => {
      const now = uploads.get(file)
      if (isRunning(now)) return
      stop()
      resolve(now)
    }
    const stop = listenToUploads(look)
    look()
  })

const askToTryAgain = (noun = 'file') =>
  new Promise<boolean>(answer =>
    Util.alert('Uh oh! 😕', `Your ${noun} couldn't be uploaded. Would you like to try again?`, [
      {text: '💥 Discard', style: 'destructive', onPress: () => answer(false)},
      {text: 'Try Again', style: 'cancel', onPress: () => answer(true)},
    ]),
  )

async function follow(file: string) {
  for (;;) {
    const {url, options, isDropped} = (await endOf(file)) ?? {}
    if (url) return url
    if (isDropped) return null
    if (!(await askToTryAgain(options?.noun))) return null
    upload(file)
  }
}

const followed = new Map<string, Promise<string | null>>()

/**
 * Resolves to the permanent URL of a file. If the upload fails, the user is asked to try again, wherever they are by
 * then. Null if they cancel it.
 */
export function waitForUpload(file: string) {
  const url = followed.get(file) ?? follow(file)
  followed.set(file, url)
  return url
}

/** Stores the URL of a file once it is uploaded, even if its screen is closed by then. */
export async function saveAfterUpload(file: string, store: (url: string) => Promise<unknown>) {
  const url = await waitForUpload(file)
  if (!url) return
  await save(store(url), {sentence: "We couldn't add your file to its screen. Please add it again."})
}

type PickOptions = Options & {
  takeNew?: boolean
  /** Shows no alert if the permission is refused, since the user has just read why it is needed. */
  isQuiet?: boolean
  /** Called with the file's local URI before the upload starts. */
  onBegin?: (file: string) => void
}

/**
 * Picks an image or takes a photo, and uploads it. `pick` resolves to the permanent URL, even if the screen is closed
 * by then. It resolves to null if there is none; the user has been told why.
 * @param file an image that was picked earlier.
 */
export function usePictureUpload(file?: string) {
  const [picked, setPicked] = useState<string>()
  const running = useUpload(file ?? picked)
  const pick = async ({takeNew, isQuiet, onBegin, ...options}: PickOptions = {}) => {
    const chosen = await Util.pickMedia({type: 'image', takeNew}).catch(() => null)
    if (!chosen) {
      if (!isQuiet) Util.alert('Enable camera permissions to continue')
      return null
    }
    onBegin?.(chosen)
    setPicked(chosen)
    upload(chosen, {noun: 'picture', ...options})
    return waitForUpload(chosen)
  }
  return {pick, percent: isRunning(running) ? (running?.percent ?? 0) : null}
}
