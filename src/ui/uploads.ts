import {useState, useSyncExternalStore} from 'react'
import {busyWhile} from '#/device/busyWhile'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {save} from './save'

type Options = Omit<NonNullable<Parameters<typeof Firebase.uploadMedia>[1]>, 'onProgressUpdate'> & {
  /** What the alert about a failure calls the file. */
  noun?: 'picture' | 'PDF' | 'file'
}

/** A file on its way to the file store. It outlives the screen that it was chosen on. */
type Upload = {
  /** The device's own address of it. */
  file: string
  /** Stands for the file in stored records, which can't hold an address of this device. */
  id: string
  options: Options
  percent: number
  hasFailed?: boolean
  /** The person has given it up. */
  isDropped?: boolean
  /** The lasting address, once it is uploaded. */
  address?: string
}

/** By the file's address on this device. */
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

/** Watches an upload. When it makes no progress for a while, the person may drop it, which resolves `dropped`. */
function watchProgress(noun?: string) {
  let patience = 30_000
  let timer: ReturnType<typeof setTimeout> | undefined
  let [isAsking, isOver] = [false, false]
  let drop = () => {}
  const dropped = new Promise<null>(resolve => {
    drop = () => resolve(null)
  })
  const ask = async () => {
    isAsking = true
    patience *= 2
    if (!(await askToGoOn(noun))) drop()
    isAsking = false
    progress()
  }
  const progress = () => {
    clearTimeout(timer)
    if (!isAsking && !isOver) timer = setTimeout(ask, patience)
  }
  const end = () => {
    isOver = true
    clearTimeout(timer)
  }
  progress()
  return {dropped, progress, end}
}

/** Begins once for each file, and again after a failure. */
export function upload(file: string, given?: Options) {
  const known = uploads.get(file)
  if (known && !known.hasFailed) return
  // A retry must go to the same app, though another may be open by now.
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
  busyWhile(sending, `a ${noun ?? 'file'} that is on its way`).then(
    address => note(file, address === null ? {hasFailed: true, isDropped: true} : {address}),
    () => note(file, {hasFailed: true}),
  )
}

export function listenToUploads(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export const findUpload = (fits: (upload: Upload) => boolean) => [...uploads.values()].find(fits)

/** How far a file is; undefined for an address that was never uploaded from here. */
export const useUpload = (file = '') => useSyncExternalStore(listenToUploads, () => uploads.get(file))

export const isRunning = (upload?: Upload) => upload !== undefined && !upload.address && !upload.hasFailed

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
    const {address, options, isDropped} = (await endOf(file)) ?? {}
    if (address) return address
    if (isDropped) return null
    if (!(await askToTryAgain(options?.noun))) return null
    upload(file)
  }
}

const followed = new Map<string, Promise<string | null>>()

/**
 * The lasting address of a file, once it is there. When it fails, its owner is asked to try again, wherever they are by
 * then; null means that they gave it up.
 */
export function arrivalOf(file: string) {
  const arrival = followed.get(file) ?? follow(file)
  followed.set(file, arrival)
  return arrival
}

/** Stores the address of a file once it has arrived, also when nobody looks any more. */
export async function storeArrival(file: string, store: (address: string) => Promise<unknown>) {
  const address = await arrivalOf(file)
  if (!address) return
  await save(store(address), {sentence: "We couldn't add your file to its screen. Please add it again."})
}

type Pick = Options & {
  takeNew?: boolean
  /** Says nothing when the permission is refused: the person has just read why it is needed. */
  isQuiet?: boolean
  /** Called with the file's address on this device before the upload begins. */
  onBegin?: (file: string) => void
}

/**
 * Choosing or taking a picture, with the permission for it and its way up. `pick` gives the lasting address, also when
 * the screen is gone by then, or null once the person was told why there is none.
 * @param file was chosen here before.
 */
export function usePictureUpload(file?: string) {
  const [picked, setPicked] = useState<string>()
  const running = useUpload(file ?? picked)
  const pick = async ({takeNew, isQuiet, onBegin, ...options}: Pick = {}) => {
    const chosen = await Util.pickMedia({type: 'image', takeNew}).catch(() => null)
    if (!chosen) {
      if (!isQuiet) Util.alert('Enable camera permissions to continue')
      return null
    }
    onBegin?.(chosen)
    setPicked(chosen)
    upload(chosen, {noun: 'picture', ...options})
    return arrivalOf(chosen)
  }
  return {pick, percent: isRunning(running) ? (running?.percent ?? 0) : null}
}
