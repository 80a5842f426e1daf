import {useSyncExternalStore} from 'react'
import type {MediaBlock, StoredBlock} from '#/core/blocks'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import {save} from '#/ui/save'

/** A file on its way to the file store. It outlives the block, the list and the screen that it was chosen in. */
type Upload = {
  /** The device's own address of it. */
  file: string
  /** What stored blocks call it. */
  id: string
  title?: string
  percent: number
  hasFailed?: boolean
  address?: string
}

type Marks = Pick<MediaBlock, 'mediaToUpload' | 'isAIGenerated' | 'awaitedUpload'>

/** By their files. */
const uploads = new Map<string, Upload>()
const listeners = new Set<() => void>()

function note(file: string, news: Partial<Upload>) {
  const now = uploads.get(file)
  if (now) uploads.set(file, {...now, ...news})
  for (const listener of [...listeners]) listener()
}

/** Begins once for each file, and again after a failure. */
export function upload(file: string, title = uploads.get(file)?.title) {
  const known = uploads.get(file)
  if (known && !known.hasFailed) return
  uploads.set(file, {file, id: known?.id ?? Util.generateRandomCode(10), title, percent: 0})
  note(file, {})
  Firebase.uploadMedia(file, {title, onProgressUpdate: percent => note(file, {percent})}).then(
    address => note(file, {address}),
    () => note(file, {hasFailed: true}),
  )
}

export function listenToUploads(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

function uploadOf(block: StoredBlock) {
  const {mediaToUpload, awaitedUpload}: StoredBlock & Marks = block
  if (mediaToUpload) return uploads.get(mediaToUpload)
  return awaitedUpload ? [...uploads.values()].find(({id}) => id === awaitedUpload) : undefined
}

/** How far the file of a block is; undefined for those that wait for none. */
export const useUpload = (block: StoredBlock) => useSyncExternalStore(listenToUploads, () => uploadOf(block))

const withAddress = <Listed extends StoredBlock>(block: Listed, address: string) => {
  const {mediaToUpload, isAIGenerated, awaitedUpload, ...others}: Listed & Marks = block
  return {...others, [block.type]: address, uploaded: true} as unknown as Listed
}

/** Gives every block whose file has arrived its lasting address. Without such a block the same list comes back. */
export function withArrivedFiles<Listed extends StoredBlock>(blocks: Listed[]): Listed[] {
  const settled = blocks.map(block => {
    const address = uploadOf(block)?.address
    return address ? withAddress(block, address) : block
  })
  return settled.some((block, place) => block !== blocks[place]) ? settled : blocks
}

/** How many have arrived so far. */
export const arrivedFiles = () => [...uploads.values()].filter(({address}) => address).length

/** Without the device's own address of a file: nobody else could follow it. */
function withoutFile<Listed extends StoredBlock>(block: Listed): Listed {
  const {mediaToUpload, isAIGenerated, ...others}: Listed & Marks = block
  if (!mediaToUpload) return block
  return {...others, [block.type]: undefined, awaitedUpload: uploadOf(block)?.id} as unknown as Listed
}

/** As they may leave this device: a file that is still on its way is named by its mark. */
export const withoutFiles = <Listed extends StoredBlock>(blocks: Listed[]) => withArrivedFiles(blocks).map(withoutFile)

const arrivalOf = (id: string) =>
  new Promise<string>(resolve => {
    const look = () => {
      const address = [...uploads.values()].find(upload => upload.id === id)?.address
      if (!address) return
      stop()
      resolve(address)
    }
    const stop = listenToUploads(look)
    look()
  })

/**
 * Stores the blocks of a screen at once, without the files that are still on their way. These follow by themselves,
 * each into its own block, whatever else was changed there meanwhile and whichever app is open by then.
 * @param write tells among other things under which `navName` the screen is stored.
 */
export async function saveBlocks<Listed extends StoredBlock, Stored extends {navName: string}>(
  blocks: Listed[],
  write: (blocks: Listed[]) => Promise<Stored>,
) {
  const changeContent = Database.laterContentChange()
  const storable = withoutFiles(blocks)
  const stored = await write(storable)
  for (const {awaitedUpload} of storable as Partial<MediaBlock>[]) {
    if (!awaitedUpload) continue
    void arrivalOf(awaitedUpload).then(address => {
      const change = changeContent(stored.navName, now => ({
        ...now,
        content: Object.values((now.content ?? []) as MediaBlock[]).map(block =>
          block.awaitedUpload === awaitedUpload ? withAddress(block, address) : block,
        ),
      }))
      return save(change, {sentence: "We couldn't add your file to its screen. Please add it again."})
    })
  }
  return stored
}
