import {getDatabaseAppID} from '#/core/currentApp'
import {localBackend} from '#/core/localBackend'
import {areMissingFilesLogged} from '#/device/areMissingFilesLogged'
import {uploadFromDisk} from '#/device/uploadFromDisk'
import {build} from '#build/build'
import {firebaseApp} from './backend'
import {dedupeInFlight} from './dedupeInFlight'
import {getUserID, refreshIDToken} from './signIn'

let isEmulatorConnected = false

/** Loads the file storage client on first use. */
async function openStorage(databaseAppID = getDatabaseAppID()) {
  const folder = `/apps/${databaseAppID}`
  const client = await import('firebase/storage')
  const storage = client.getStorage(firebaseApp)
  if (localBackend && !isEmulatorConnected) {
    client.connectStorageEmulator(storage, localBackend.hostname, Number(localBackend.port))
    isEmulatorConnected = true
  }
  return {...client, fileAt: (name: string) => client.ref(storage, `${folder}/${name}`)}
}

const pictureLists = dedupeInFlight<string[]>()

/**
 * Names of the app's own images, without members' uploads. Concurrent callers share one request, since several images
 * are loaded at start-up.
 */
async function fetchPictureNames() {
  const {fileAt, listAll} = await openStorage()
  const folder = fileAt('')
  return pictureLists(folder.fullPath, async () => (await listAll(folder)).items.map(({name}) => name))
}

/** Rejects if the app has no such file. */
export async function getMediaURLAsync(name: string) {
  const {fileAt, getDownloadURL} = await openStorage()
  // Browsers log an error for every request to a missing file, so look it up in the list first.
  if (areMissingFilesLogged && !(await fetchPictureNames()).includes(name)) throw new Error(`There is no ${name}.`)
  return getDownloadURL(fileAt(name))
}

export async function deleteImage(name: string) {
  // File storage reads the user's privileges from the sign-in token. An old token may lack new privileges, so this
  // fetches a new token.
  const [{fileAt, deleteObject}] = await Promise.all([openStorage(), refreshIDToken()])
  await deleteObject(fileAt(name))
}

/** Returns the extension in a file's name or URL. The URL that a browser creates for a picked file has none. */
function extensionOf(source: string) {
  const path = /^https?:/.test(source) && URL.canParse(source) ? new URL(source).pathname : source
  return /\.([a-z0-9]+)$/i.exec(path)?.[1]?.toLowerCase()
}

const mimeTypes: Record<string, string | undefined> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  heic: 'image/heic',
  mp4: 'video/mp4',
  m4v: 'video/mp4',
  mov: 'video/quicktime',
  pdf: 'application/pdf',
}

const extensionsByType: Record<string, string> = {'image/jpeg': 'jpg', 'video/quicktime': 'mov', 'image/svg+xml': 'svg'}

/** The usual extension for a MIME type, if it can be derived from the type. */
const extensionFor = (type = '') =>
  extensionsByType[type] ?? /^(?:image|video|application)\/([a-z0-9]+)$/.exec(type)?.[1]

export function generateUploadedFileName(source?: string | null, uploadedByEndUser = false, type?: string) {
  const extension = (source && extensionOf(source)) || extensionFor(type) || 'jpg'
  const name = `${Date.now()}-${Math.floor(Math.random() * 1_000_000)}.${extension}`
  return uploadedByEndUser ? `/userUploads/${getUserID()}/${name}` : `/uploads/${getUserID()}-${name}`
}

/** Loads the content of a local or web URL. */
export async function uriToBlob(uri: string) {
  if (uri.startsWith('data:')) {
    try {
      const {blobOfData} = await import('#/device/dataBlob')
      return await blobOfData(uri)
    } catch (error) {
      throw new Error(`Failed to convert data URI to blob: ${error instanceof Error ? error.message : error}`)
    }
  }
  const response = await fetch(uri).catch(() => null)
  // The response for a missing file is an error page.
  if (!response?.ok) throw new Error('uriToBlob failed')
  return response.blob()
}

/**
 * Returns a file's MIME type. Phones don't always report it, and browsers download a file without a type instead of
 * showing it.
 */
const mimeTypeOf = (source: string, reportedType = '') =>
  reportedType && reportedType !== 'application/octet-stream' ? reportedType : mimeTypes[extensionOf(source) ?? '']

type Upload = {
  /** The app that the file belongs to, by default the one that is open. */
  databaseAppID?: string
  /** The file's name in the app's folder, such as "logo.png". By default, a new name is generated. */
  locationName?: string
  title?: string
  uploadedByEndUser?: boolean
  onProgressUpdate?: (percent: number) => void
}

/** Uploads a file and returns its public URL. */
export async function uploadMedia(
  uri: string,
  {databaseAppID, locationName, title, uploadedByEndUser = false, onProgressUpdate}: Upload = {},
) {
  const nameFor = (type?: string) =>
    locationName ? `/${locationName}` : generateUploadedFileName(uri, uploadedByEndUser, type)
  const type = mimeTypeOf(uri)
  // On phones, a video is sent directly from the disk, since it can be too large for the memory.
  if (uploadFromDisk && type?.startsWith('video/') && uri.startsWith('file:')) {
    const {fileAt, getDownloadURL} = await openStorage(databaseAppID)
    const file = fileAt(nameFor(type))
    const query = new URLSearchParams({uploadType: 'media', name: file.fullPath})
    const headers = {Authorization: `Firebase ${await refreshIDToken()}`, 'Content-Type': type}
    await uploadFromDisk(uri, `${localBackend?.origin ?? build.fileStoreURL}/v0/b/${file.bucket}/o?${query}`, {
      headers,
      onProgress: percent => onProgressUpdate?.(percent),
    })
    return getDownloadURL(file)
  }

  const [{fileAt, getDownloadURL, uploadBytesResumable}, content] = await Promise.all([
    openStorage(databaseAppID),
    uriToBlob(uri),
    // Only admins may replace files such as "logo.png". File storage checks this by the user's token, which lists the
    // apps whose design the user may change. An old token may lack an app that was just made.
    locationName ? refreshIDToken() : null,
  ])
  const name = nameFor(content.type)
  const details = {contentType: mimeTypeOf(uri, content.type), ...(title && {customMetadata: {name: title}})}
  const upload = uploadBytesResumable(fileAt(name), content, details)
  upload.on('state_changed', ({bytesTransferred, totalBytes}) =>
    onProgressUpdate?.(totalBytes ? Math.round((bytesTransferred / totalBytes) * 100) : 0),
  )
  await upload
  return getDownloadURL(fileAt(name))
}
