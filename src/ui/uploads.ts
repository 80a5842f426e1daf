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
  /** The user has cancelled the upload, or doesn't want to retry it after a failure. */
  isCanceled?: boolean
  /** The permanent URL, once the file is uploaded. */
  url?: string
}

/** Keyed by the file's local URI. */
const uploads = new Map<string, Upload>()
const listeners = new Set<() => void>()

/** The promises of `waitForUpload`, by local URI. All callers share one, so that the user is asked only once. */
const pendingURLs = new Map<string, Promise<string | null>>()

function updateUpload(file: string, changes: Partial<Upload>) {
  const current = uploads.get(file)
  if (current) uploads.set(file, {...current, ...changes})
  for (const listener of [...listeners]) listener()
}

const askToKeepTrying = (noun = 'file') =>
  new Promise<boolean>(resolve =>
    Util.alert(
      `Your ${noun} is stuck`,
      "It isn't getting any further, perhaps because the connection is weak. Would you like to keep trying, or to go on without it?",
      [
        {text: 'Go On Without It', style: 'destructive', onPress: () => resolve(false)},
        {text: 'Keep Trying', style: 'cancel', onPress: () => resolve(true)},
      ],
    ),
  )

/** Monitors an upload. If it makes no progress for a while, the user may cancel it, which resolves `canceled`. */
function watchProgress(noun?: string) {
  let timeout = 30_000
  let timer: ReturnType<typeof setTimeout> | undefined
  let [isAskingUser, hasEnded] = [false, false]
  let cancel = () => {}
  const canceled = new Promise<null>(resolve => {
    cancel = () => resolve(null)
  })
  const askUser = async () => {
    isAskingUser = true
    timeout *= 2
    if (!(await askToKeepTrying(noun))) cancel()
    isAskingUser = false
    restartTimer()
  }
  const restartTimer = () => {
    clearTimeout(timer)
    if (!isAskingUser && !hasEnded) timer = setTimeout(askUser, timeout)
  }
  const stop = () => {
    hasEnded = true
    clearTimeout(timer)
  }
  restartTimer()
  return {canceled, restartTimer, stop}
}

/** Starts the upload of a file, or repeats a failed one. Does nothing if the upload is running or complete. */
export function upload(file: string, newOptions?: Options) {
  const existing = uploads.get(file)
  if (existing && !existing.hasFailed) return
  // `waitForUpload` must not return the promise of the canceled upload, which has resolved to null.
  if (existing?.isCanceled) pendingURLs.delete(file)
  // A retry must use the same app, although another one may be open by now.
  const options = {databaseAppID: School.getDatabaseAppID(), ...(newOptions ?? existing?.options)}
  uploads.set(file, {file, id: existing?.id ?? Util.generateRandomCode(10), options, percent: 0})
  // Notifies the listeners.
  updateUpload(file, {})
  const {noun, ...uploadOptions} = options
  const {canceled, restartTimer, stop} = watchProgress(noun)
  const onProgressUpdate = (percent: number) => {
    restartTimer()
    updateUpload(file, {percent})
  }
  const request = Promise.race([Firebase.uploadMedia(file, {...uploadOptions, onProgressUpdate}), canceled]).finally(
    stop,
  )
  blockUnloadWhile(request, `a ${noun ?? 'file'} that is on its way`).then(
    url => updateUpload(file, url === null ? {hasFailed: true, isCanceled: true} : {url}),
    () => updateUpload(file, {hasFailed: true}),
  )
}

export function listenToUploads(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export const findUpload = (matches: (upload: Upload) => boolean) => [...uploads.values()].find(matches)

/** The state of an upload. Undefined if this file's upload wasn't started since the program was opened. */
export const useUpload = (file = '') => useSyncExternalStore(listenToUploads, () => uploads.get(file))

export const isRunning = (upload?: Upload) => upload !== undefined && !upload.url && !upload.hasFailed

const waitForEnd = (file: string) =>
  new Promise<Upload | undefined>(resolve => {
    const check = () => {
      const current = uploads.get(file)
      if (isRunning(current)) return
      stop()
      resolve(current)
    }
    const stop = listenToUploads(check)
    check()
  })

const askToTryAgain = (noun = 'file') =>
  new Promise<boolean>(resolve =>
    Util.alert('Uh oh! 😕', `Your ${noun} couldn't be uploaded. Would you like to try again?`, [
      {text: '💥 Discard', style: 'destructive', onPress: () => resolve(false)},
      {text: 'Try Again', style: 'cancel', onPress: () => resolve(true)},
    ]),
  )

async function waitWithRetries(file: string) {
  for (;;) {
    const {url, options, isCanceled} = (await waitForEnd(file)) ?? {}
    if (url) return url
    if (isCanceled) return null
    if (!(await askToTryAgain(options?.noun))) {
      updateUpload(file, {isCanceled: true})
      return null
    }
    upload(file)
  }
}

/**
 * Resolves to the permanent URL of a file, or to null if the user cancels the upload. If the upload fails, the user is
 * asked to try again, even if another screen is open by then.
 */
export function waitForUpload(file: string) {
  const url = pendingURLs.get(file) ?? waitWithRetries(file)
  pendingURLs.set(file, url)
  return url
}

/** Stores the URL of a file as soon as the file is uploaded, even if its screen is closed by then. */
export async function saveAfterUpload(file: string, store: (url: string) => Promise<unknown>) {
  const url = await waitForUpload(file)
  if (!url) return
  await save(store(url), {errorMessage: "We couldn't add your file to its screen. Please add it again."})
}

type PickOptions = Options & {
  takeNew?: boolean
  /** Shows no alert if the permission is refused, since the user has just read why it is needed. */
  isQuiet?: boolean
  /** Called with the file's local URI before the upload starts. */
  onUploadStart?: (file: string) => void
}

/**
 * Picks an image or takes a photo, and uploads it. `pick` resolves to the permanent URL, even if the screen is closed
 * by then. It resolves to null if the permission is refused, or if the user cancels the upload. It never resolves if
 * the user closes the picker.
 *
 * `percent` is the progress of the upload, or null if no upload is running.
 * @param file an image that was picked earlier. If it is given, `percent` belongs to the upload of this image.
 */
export function usePictureUpload(file?: string) {
  const [pickedFile, setPickedFile] = useState<string>()
  const currentUpload = useUpload(file ?? pickedFile)
  const pick = async ({takeNew, isQuiet, onUploadStart, ...options}: PickOptions = {}) => {
    const newFile = await Util.pickMedia({type: 'image', takeNew}).catch(() => null)
    if (!newFile) {
      if (!isQuiet) Util.alert('Enable camera permissions to continue')
      return null
    }
    onUploadStart?.(newFile)
    setPickedFile(newFile)
    upload(newFile, {noun: 'picture', ...options})
    return waitForUpload(newFile)
  }
  return {pick, percent: isRunning(currentUpload) ? (currentUpload?.percent ?? 0) : null}
}
