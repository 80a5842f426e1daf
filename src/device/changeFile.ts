import {File} from 'expo-file-system'

/** Changes the bytes of a picked file, if `change` returns true. Returns the URI of the result. */
export async function changeFile(uri: string, change: (bytes: Uint8Array) => boolean) {
  const file = new File(uri)
  const bytes = await file.bytes()
  if (change(bytes)) await file.write(bytes)
  return uri
}
