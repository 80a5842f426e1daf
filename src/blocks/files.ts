import {useSyncExternalStore} from 'react'
import type {MediaBlock, PendingUploadFields, StoredBlock} from '#/core/blocks'
import {Database} from '#/services/Database'
import {findUpload, listenToUploads, saveAfterUpload} from '#/ui/uploads'

/** The field that holds the URL of a block's file, by block type. */
const urlFields: Record<string, string | undefined> = {image: 'image', video: 'video', button_pdf: 'url'}

/** Fields that a block has only until its file is uploaded. */
type UploadFields = PendingUploadFields & Pick<MediaBlock, 'isAIGenerated'>

/**
 * Finds the upload of a block's file: by the file's local URI (`mediaToUpload`), or in stored blocks by the id of the
 * upload (`awaitedUpload`).
 */
function uploadOf(block: StoredBlock) {
  const {mediaToUpload, awaitedUpload}: StoredBlock & UploadFields = block
  if (!urlFields[block.type] || !(mediaToUpload || awaitedUpload)) return undefined
  return findUpload(({file, id}) => (mediaToUpload ? file === mediaToUpload : id === awaitedUpload))
}

/** The upload of a block's file. Undefined if the block isn't waiting for one. */
export const useUploadOf = (block: StoredBlock) => useSyncExternalStore(listenToUploads, () => uploadOf(block))

const withURL = <Item extends StoredBlock>(block: Item, url: string) => {
  const {mediaToUpload, isAIGenerated, awaitedUpload, ...others}: Item & UploadFields = block
  const urlField = urlFields[block.type]
  if (!urlField) return others as unknown as Item
  // Images and videos, whose URL field is named after their type, are also marked as uploaded.
  return {...others, [urlField]: url, ...(urlField === block.type && {uploaded: true})} as unknown as Item
}

/** Replaces the block's local file by its permanent URL, if it has been uploaded. */
export function withUploadedURL<Item extends StoredBlock>(block: Item): Item {
  const url = uploadOf(block)?.url
  return url ? withURL(block, url) : block
}

/** Like `withUploadedURL`, for a list. Returns the same array if nothing has changed. */
export function withUploadedURLs<Item extends StoredBlock>(blocks: Item[]): Item[] {
  const updated = blocks.map(withUploadedURL)
  return updated.some((block, index) => block !== blocks[index]) ? updated : blocks
}

/**
 * Removes the URI of a local file, which other devices couldn't open. If a button gets a new PDF, the URL of the old
 * PDF stays until the new one is uploaded.
 */
function withoutFile<Item extends StoredBlock>(block: Item): Item {
  const {mediaToUpload, isAIGenerated, ...others}: Item & UploadFields = block
  if (!mediaToUpload) return block
  const field = others[block.type as keyof typeof others] === mediaToUpload && {[block.type]: undefined}
  return {...others, ...field, awaitedUpload: uploadOf(block)?.id} as unknown as Item
}

/** The blocks as they are stored. A file that is still uploading is represented by the id of its upload. */
export const replaceLocalFiles = <Item extends StoredBlock>(blocks: Item[]) => withUploadedURLs(blocks).map(withoutFile)

/**
 * Stores the blocks of a screen at once, without waiting for uploads. Each file's URL is added to its own block as soon
 * as it is uploaded, even if the screen has been changed or another app has been opened by then.
 * @param write stores the blocks and resolves to the stored screen, including its `navName`.
 */
export async function saveBlocksWithPendingUploads<Item extends StoredBlock, Stored extends {navName: string}>(
  blocks: Item[],
  write: (blocks: Item[]) => Promise<Stored>,
) {
  const changeContent = Database.contentUpdater()
  const storable = replaceLocalFiles(blocks)
  const stored = await write(storable)
  for (const {awaitedUpload} of storable as PendingUploadFields[]) {
    const file = awaitedUpload && findUpload(({id}) => id === awaitedUpload)?.file
    if (!file) continue
    void saveAfterUpload(file, url =>
      changeContent(stored.navName, previous => ({
        ...previous,
        content: Object.values((previous.content ?? []) as (StoredBlock & PendingUploadFields)[]).map(block =>
          block.awaitedUpload === awaitedUpload ? withURL(block, url) : block,
        ),
      })),
    )
  }
  return stored
}
