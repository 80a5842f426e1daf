import {useSyncExternalStore} from 'react'
import type {AwaitedFile, MediaBlock, StoredBlock} from '#/core/blocks'
import {Database} from '#/services/Database'
import {findUpload, listenToUploads, storeArrival} from '#/ui/uploads'

/** Where a block keeps the address of its file. */
const places: Record<string, string | undefined> = {image: 'image', video: 'video', button_pdf: 'url'}

type Marks = AwaitedFile & Pick<MediaBlock, 'isAIGenerated'>

function uploadOf(block: StoredBlock) {
  const {mediaToUpload, awaitedUpload}: StoredBlock & Marks = block
  if (!places[block.type] || !(mediaToUpload || awaitedUpload)) return undefined
  return findUpload(({file, id}) => (mediaToUpload ? file === mediaToUpload : id === awaitedUpload))
}

/** The upload of a block's file; undefined where the block waits for none. */
export const useFileOf = (block: StoredBlock) => useSyncExternalStore(listenToUploads, () => uploadOf(block))

const withAddress = <Listed extends StoredBlock>(block: Listed, address: string) => {
  const {mediaToUpload, isAIGenerated, awaitedUpload, ...others}: Listed & Marks = block
  const place = places[block.type]
  if (!place) return others as unknown as Listed
  return {...others, [place]: address, ...(place === block.type && {uploaded: true})} as unknown as Listed
}

/** Gives a block its file's lasting address, if that has arrived. */
export function withArrivedFile<Listed extends StoredBlock>(block: Listed): Listed {
  const address = uploadOf(block)?.address
  return address ? withAddress(block, address) : block
}

/** The same for a list, which stays the same list if no file has arrived. */
export function withArrivedFiles<Listed extends StoredBlock>(blocks: Listed[]): Listed[] {
  const settled = blocks.map(withArrivedFile)
  return settled.some((block, place) => block !== blocks[place]) ? settled : blocks
}

/**
 * Without the address of a file on this device, which nobody else could open. The file that it replaces stays until it
 * is uploaded.
 */
function withoutFile<Listed extends StoredBlock>(block: Listed): Listed {
  const {mediaToUpload, isAIGenerated, ...others}: Listed & Marks = block
  if (!mediaToUpload) return block
  const field = others[block.type as keyof typeof others] === mediaToUpload && {[block.type]: undefined}
  return {...others, ...field, awaitedUpload: uploadOf(block)?.id} as unknown as Listed
}

/** The blocks as they can be stored: a file that is still uploading is named by its id. */
export const withoutFiles = <Listed extends StoredBlock>(blocks: Listed[]) => withArrivedFiles(blocks).map(withoutFile)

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
  for (const {awaitedUpload} of storable as AwaitedFile[]) {
    const file = awaitedUpload && findUpload(({id}) => id === awaitedUpload)?.file
    if (!file) continue
    void storeArrival(file, address =>
      changeContent(stored.navName, now => ({
        ...now,
        content: Object.values((now.content ?? []) as (StoredBlock & AwaitedFile)[]).map(block =>
          block.awaitedUpload === awaitedUpload ? withAddress(block, address) : block,
        ),
      })),
    )
  }
  return stored
}
