import {File} from 'expo-file-system'

/**
 * Lets `change` edit the bytes of a picked file, and saves them if it returns true. Returns the file's URI: in
 * browsers, a changed file gets a new URI.
 */
export async function changeFile(uri: string, change: (bytes: Uint8Array) => boolean) {
  const file = new File(uri)
  const bytes = await file.bytes()
  if (change(bytes)) await file.write(bytes)
  return uri
}
