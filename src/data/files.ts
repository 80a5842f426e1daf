import {getDatabaseAppID} from '#/core/currentApp'
import {localBackend} from '#/core/localBackend'
import {logsMissingFiles} from '#/device/logsMissingFiles'
import {sendFile} from '#/device/sendFile'
import {build} from '#build/build'
import {app} from './backend'
import {dedupeInFlight} from './dedupeInFlight'
import {fetchToken, getUserID} from './signIn'

let connected = false

/** Loads the file storage client on first use. */
async function store(databaseAppID = getDatabaseAppID()) {
  const files = `/apps/${databaseAppID}`
  const client = await import('firebase/storage')
  const storage = client.getStorage(app)
  if (localBackend && !connected) {
    client.connectStorageEmulator(storage, localBackend.hostname, Number(localBackend.port))
    connected = true
  }
  return {...client, at: (name: string) => client.ref(storage, `${files}/${name}`)}
}

const lists = dedupeInFlight<string[]>()

/** Names of the app's own images, without members' uploads. At start-up, several images are requested at once. */
async function fetchPictureNames() {
  const {at, listAll} = await store()
  const folder = at('')
  return lists(folder.fullPath, async () => (await listAll(folder)).items.map(({name}) => name))
}

/** Rejects if the app has no such file. */
export async function getMediaURLAsync(name: string) {
  const {at, getDownloadURL} = await store()
  if (logsMissingFiles && !(await fetchPictureNames()).includes(name)) throw new Error(`There is no ${name}.`)
  return getDownloadURL(at(name))
}

export async function deleteImage(name: string) {
  const [{at, deleteObject}] = await Promise.all([store(), fetchToken()])
  await deleteObject(at(name))
}

/** The extension of a file name. A browser's URL of a picked file has none. */
function extensionOf(source: string) {
  const path = /^https?:/.test(source) && URL.canParse(source) ? new URL(source).pathname : source
  return /\.([a-z0-9]+)$/i.exec(path)?.[1]?.toLowerCase()
}

const types: Record<string, string | undefined> = {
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

const typeExtensions: Record<string, string> = {'image/jpeg': 'jpg', 'video/quicktime': 'mov', 'image/svg+xml': 'svg'}

/** The usual extension for a MIME type, as far as the type itself tells it. */
const extensionFor = (type = '') => typeExtensions[type] ?? /^(?:image|video|application)\/([a-z0-9]+)$/.exec(type)?.[1]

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
  // A missing file is answered with an error page.
  if (!response?.ok) throw new Error('uriToBlob failed')
  return response.blob()
}

/** Phones may not report a file's type. Without one, browsers would download the file instead of showing it. */
const typeOf = (source: string, told = '') =>
  told && told !== 'application/octet-stream' ? told : types[extensionOf(source) ?? '']

type Upload = {
  /** The app that the file belongs to, if another one may be open by now. */
  databaseAppID?: string
  /** Replaces a file of the app with a fixed name, such as "logo.png". */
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
  const type = typeOf(uri)
  if (sendFile && type?.startsWith('video/') && uri.startsWith('file:')) {
    const {at, getDownloadURL} = await store(databaseAppID)
    const place = at(nameFor(type))
    const query = new URLSearchParams({uploadType: 'media', name: place.fullPath})
    const headers = {Authorization: `Firebase ${await fetchToken()}`, 'Content-Type': type}
    await sendFile(uri, `${localBackend?.origin ?? build.fileStoreURL}/v0/b/${place.bucket}/o?${query}`, {
      headers,
      onProgress: percent => onProgressUpdate?.(percent),
    })
    return getDownloadURL(place)
  }

  const [{at, getDownloadURL, uploadBytesResumable}, content] = await Promise.all([
    store(databaseAppID),
    uriToBlob(uri),
    // File storage reads permissions from the token. A token from before the app was created doesn't include this app
    // yet.
    locationName ? fetchToken() : null,
  ])
  const name = nameFor(content.type)
  const details = {contentType: typeOf(uri, content.type), ...(title && {customMetadata: {name: title}})}
  const upload = uploadBytesResumable(at(name), content, details)
  upload.on('state_changed', ({bytesTransferred, totalBytes}) =>
    onProgressUpdate?.(totalBytes ? Math.round((bytesTransferred / totalBytes) * 100) : 0),
  )
  await upload
  return getDownloadURL(at(name))
}
