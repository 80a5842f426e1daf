import {File, Paths} from 'expo-file-system'

/**
 * Converts a data URI to a blob. React Native can't create blobs from binary data, so this writes a temporary file and
 * loads that.
 */
export async function blobOfData(dataURI: string) {
  const comma = dataURI.indexOf(',')
  const [mediaType, ...parameters] = dataURI.slice('data:'.length, comma).split(';')
  const data = decodeURIComponent(dataURI.slice(comma + 1))
  const file = new File(Paths.cache, String(Date.now()))
  await file.write(data, {encoding: parameters.includes('base64') ? 'base64' : 'utf8'})
  const blob = await (await fetch(file.uri)).blob()
  file.delete()
  return blob.slice(0, blob.size, mediaType)
}
