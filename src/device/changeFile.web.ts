/**
 * Changes the bytes of a picked file, if `change` returns true. Returns the URI of the result: a new file, since
 * browsers can't write to the picked one.
 */
export async function changeFile(uri: string, change: (bytes: Uint8Array) => boolean) {
  const file = await (await fetch(uri)).blob()
  const bytes = new Uint8Array(await file.arrayBuffer())
  return change(bytes) ? URL.createObjectURL(new Blob([bytes], {type: file.type})) : uri
}
