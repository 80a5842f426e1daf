import {useSyncExternalStore} from 'react'
import type {AwaitedFile, MediaBlock, StoredBlock} from '#/core/blocks'
import {Database} from '#/services/Database'
import {findUpload, listenToUploads, saveAfterUpload} from '#/ui/uploads'

/** The field that holds the URL of a block's file, by block type. */
const urlFields: Record<string, string | undefined> = {image: 'image', video: 'video', button_pdf: 'url'}

type Marks = AwaitedFile & Pick<MediaBlock, 'isAIGenerated'>

function uploadOf(block: StoredBlock) {
  const {mediaToUpload, awaitedUpload}: StoredBlock & Marks = block
  if (!urlFields[block.type] || !(mediaToUpload || awaitedUpload)) return undefined
  return findUpload(({file, id}) => (mediaToUpload ? file === mediaToUpload : id === awaitedUpload))
}

/** The upload of a block's file. Undefined if the block isn't waiting for one. */
export const useFileOf = (block: StoredBlock) => useSyncExternalStore(listenToUploads, () => uploadOf(block))

const withURL = <Listed extends StoredBlock>(block: Listed, url: string) => {
  const {mediaToUpload, isAIGenerated, awaitedUpload, ...others}: Listed & Marks = block
  const urlField = urlFields[block.type]
  if (!urlField) return others as unknown as Listed
  return {...others, [urlField]: url, ...(urlField === block.type && {uploaded: true})} as unknown as Listed
}

/** Replaces the block's local file by its permanent URL, if it has been uploaded. */
export function withUploadedURL<Listed extends StoredBlock>(block: Listed): Listed {
  const url = uploadOf(block)?.url
  return url ? withURL(block, url) : block
}

/** Like `withUploadedURL`, for a list. Returns the same array if nothing has changed. */
export function withUploadedURLs<Listed extends StoredBlock>(blocks: Listed[]): Listed[] {
  const settled = blocks.map(withUploadedURL)
  return settled.some((block, index) => block !== blocks[index]) ? settled : blocks
}

/**
 * Removes the URI of a local file, which other devices couldn't open. The file that it replaces stays until the upload
 * has finished.
 */
function withoutFile<Listed extends StoredBlock>(block: Listed): Listed {
  const {mediaToUpload, isAIGenerated, ...others}: Listed & Marks = block
  if (!mediaToUpload) return block
  const field = others[block.type as keyof typeof others] === mediaToUpload && {[block.type]: undefined}
  return {...others, ...field, awaitedUpload: uploadOf(block)?.id} as unknown as Listed
}

/** The blocks as they are stored: a file that is still uploading is represented by the id of its upload. */
export const withoutFiles = <Listed extends StoredBlock>(blocks: Listed[]) => withUploadedURLs(blocks).map(withoutFile)

/**
 * Stores the blocks of a screen at once, without waiting for uploads. Each file's URL is added to its own block as soon
 * as it is uploaded, even if the screen has been changed or another app has been opened by then.
 * @param write stores the blocks and resolves to the stored screen, including its `navName`.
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
    void saveAfterUpload(file, url =>
      changeContent(stored.navName, now => ({
        ...now,
        content: Object.values((now.content ?? []) as (StoredBlock & AwaitedFile)[]).map(block =>
          block.awaitedUpload === awaitedUpload ? withURL(block, url) : block,
        ),
      })),
    )
  }
  return stored
}
