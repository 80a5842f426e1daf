import {File, Paths} from 'expo-file-system'

/** A picture that comes as text. A phone makes blobs of files only, so it becomes one for a moment. */
export async function blobOfData(dataURI: string) {
  const comma = dataURI.indexOf(',')
  const [kind, ...form] = dataURI.slice('data:'.length, comma).split(';')
  const data = decodeURIComponent(dataURI.slice(comma + 1))
  const file = new File(Paths.cache, String(Date.now()))
  await file.write(data, {encoding: form.includes('base64') ? 'base64' : 'utf8'})
  const blob = await (await fetch(file.uri)).blob()
  file.delete()
  return blob.slice(0, blob.size, kind)
}
