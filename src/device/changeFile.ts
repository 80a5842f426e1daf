import {File} from 'expo-file-system'

/** Lets somebody change the bytes of a picked file before it is used, and gives its address by then. */
export async function changeFile(uri: string, change: (bytes: Uint8Array) => boolean) {
  const file = new File(uri)
  const bytes = await file.bytes()
  if (change(bytes)) await file.write(bytes)
  return uri
}
